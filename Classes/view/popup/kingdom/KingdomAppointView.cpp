/*
 * Lets the player pick an office from two tabs and give it to one candidate, or take it from its
 * holder. The rows and the view talk through two posted events that carry an office id: a tap
 * moves the highlight in the rows and the choice in the view, and a change of holder makes the
 * matching row draw itself again. Both sides share the same OfficeInfo objects, so a reply must be
 * written into them before the event goes out. The buttons are worked out anew after each step
 * that changes the choice or a holder.
 */
#include "view/popup/kingdom/KingdomAppointView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "Net/command/KingdomCommands.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "model/NameAndPortrait.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/PlayerTexts.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
// The king's own office is not to be given away.
constexpr size_t firstOfficial = 1;
// Both starts are indexes into m_offices, not ids: the first tab takes 1 to 8, the second 9 to 16.
constexpr size_t firstServant = 9;
constexpr size_t officesInTab = 8;
} // namespace

// An office

KingdomAppointCell* KingdomAppointCell::create(OfficeInfo* office, bool isSelected, Node* listNode)
{
    return createWith<KingdomAppointCell>(&KingdomAppointCell::init, office, isSelected, listNode);
}

// The layout comes first, because setData writes into nodes that are bound while it loads.
bool KingdomAppointCell::init(OfficeInfo* office, bool isSelected, Node* listNode)
{
    loadLayout(this, "KingdomAppointCell");
    setData(office, isSelected, listNode);
    // The touch is not swallowed, so a finger that lands on a row can still scroll the list.
    touchesOnStage(this, 1, Swallow::no);
    observeOnStage(this, tapped, &KingdomAppointCell::clickCellHandle);
    observeOnStage(this, holderChanged, &KingdomAppointCell::refreshCell);
    return true;
}

void KingdomAppointCell::setData(OfficeInfo* office, bool isSelected, Node* listNode)
{
    m_office = office;
    m_listNode = listNode;
    m_selectNode->setVisible(isSelected);
    showOffice();
}

// An empty holderUid marks a vacant office. The row then shows the office's own name; otherwise it
// shows the holder with the alliance, cut to 14. It reads m_office afresh, so calling it again is
// enough after the office has changed.
void KingdomAppointCell::showOffice()
{
    constexpr int longestName = 14;
    const OfficeInfo& office = *m_office;
    const std::string holder = cutName(nameWithAlliance(office.holderAbbr, office.holderName), longestName);
    m_nameTxt->setString(office.holderUid.empty() ? office.name : holder);
    showOfficePicture(m_iconNode, office, 75);
    for (size_t i = 0; i < std::size(m_txt); ++i)
        showOfficeEffect(office, i, m_txt[i], m_tipNode[i]);
}

bool KingdomAppointCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_clickArea, m_iconNode, m_selectNode, m_nameTxt)
        .asFamily("m_txt", m_txt)
        .asFamily("m_txtValue", m_txtValue)
        .asFamily("m_tipNode", m_tipNode);
}

// Takes the touch wherever it lands; ccTouchEnded decides whether it was a tap on this row.
bool KingdomAppointCell::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    return true;
}

// A vertical move of up to 30 still counts as a tap, while 31 is taken for scrolling. The touch
// must also end inside the list, since a row that is partly scrolled out reaches past the list's
// edge.
void KingdomAppointCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (movedY(touch) <= 30 && isTouchInside(m_listNode, touch) && isTouchInside(m_clickArea, touch))
        post(tapped, m_office->id);
}

// Each row on stage hears the tap, so the chosen one lights up and the one lit before goes dark,
// with no need to remember which it was.
void KingdomAppointCell::clickCellHandle(RefObject* officeId)
{
    m_selectNode->setVisible(numberIn(officeId) == m_office->id);
}

void KingdomAppointCell::refreshCell(RefObject* officeId)
{
    if (numberIn(officeId) == m_office->id)
        showOffice();
}

// The choice

KingdomAppointView* KingdomAppointView::create(const std::string& uid, const std::string& name)
{
    return createWith<KingdomAppointView>(&KingdomAppointView::init, uid, name);
}

// The order matters: the layout binds the nodes, fitWindow stretches the list's node, and only
// then is the table built in it. The offices must be read before showTab picks from them.
bool KingdomAppointView::init(const std::string& uid, const std::string& name)
{
    m_uid = uid;
    m_name = name;
    PopupBaseView::init();
    setIsHDPanel(true);
    addWall(this, -500, {0, 1});
    useSheets(this, {310});
    fitWindow(CCBLoadFile("KingdomAppointView", this, this));
    setTitleName(localText("110069"));
    m_viewBg->setVisible(false);
    // The table asks m_shown for its size and rows whenever it loads, so a tab changes by
    // refilling m_shown and reloading. Each row gets m_infoList as the area in which taps count.
    m_table = ListView::in(
        m_infoList, byScreen(Size{640, 180}, Size{1536, 432}), [this] { return m_shown.size(); },
        [this](int i)
        {
            return m_table->cell<KingdomAppointCell>(m_shown[i].getObject(), m_shown[i]->id == m_selected,
                                                     m_infoList.getObject());
        });
    m_table->setTouchPriority(1);
    CCCommonUtils::setButtonTitle(m_tab1, localText("110026"));
    CCCommonUtils::setButtonTitle(m_tab2, localText("110027"));
    CCCommonUtils::setButtonTitle(m_appointBtn, localText("110064"));
    CCCommonUtils::setButtonTitle(m_removeBtn, localText("110068"));
    m_offices = readOffices();
    showTab(firstOfficial);
    observeOnStage(this, KingdomAppointCell::tapped, &KingdomAppointView::clickCellHandle);
    // The list is already on show by now; the reply later fills in the holders.
    request(this, new KingdomOfficersCommand).then(&KingdomAppointView::getOfficersData);
    return true;
}

// On an HD screen the view takes the window's size and the layout stays as it is. Otherwise the
// background is stretched, the list grows downward by the same amount, and both buttons move down
// with its lower edge.
void KingdomAppointView::fitWindow(const Node* root)
{
    if (isHD())
        return setContentSize(Director::shared()->getWinSize());
    if (!root)
        return;
    setContentSize(root->getContentSize());
    const float growth = stretchBG(m_viewBg);
    growDownward(m_infoList, growth);
    m_appointBtn->moveBy(0, -growth);
    m_removeBtn->moveBy(0, -growth);
}

bool KingdomAppointView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_viewBg, m_infoList, m_tab1, m_tab2, m_appointBtn, m_removeBtn);
}

ControlHandler KingdomAppointView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickTab1", &KingdomAppointView::onClickTab1)
        .does("onClickTab2", &KingdomAppointView::onClickTab2)
        .does("onClickAppointBtn", &KingdomAppointView::onClickAppointBtn)
        .does("onRemoveAppointedBtn", &KingdomAppointView::onRemoveAppointedBtn);
}

// Disables the button of the open tab and drops the choice, so that no office from the other tab
// stays selected out of sight. The upper bound is cut to the number of offices: with 12 of them,
// the second tab shows indexes 9 to 11, and with 9 or fewer it is empty.
void KingdomAppointView::showTab(size_t first)
{
    m_tab1->setEnabled(first != firstOfficial);
    m_tab2->setEnabled(first != firstServant);
    m_selected = noOffice;
    m_shown.clear();
    for (size_t i = first; i < std::min(first + officesInTab, m_offices.size()); ++i)
        m_shown.push_back(m_offices[i]);
    refreshData();
}

void KingdomAppointView::onClickTab1(RefObject* /*sender*/, unsigned /*event*/)
{
    showTab(firstOfficial);
}

void KingdomAppointView::onClickTab2(RefObject* /*sender*/, unsigned /*event*/)
{
    showTab(firstServant);
}

// Who holds what

void KingdomAppointView::getOfficersData(ValueDict* reply)
{
    // Entries whose positionId matches no known office are skipped, and offices that the reply
    // leaves out keep what they had. m_shown needs no update, as it points to the same objects.
    for (const ValueDict* entry : reply->records("officers"))
    {
        if (OfficeInfo* office = findOffice(m_offices, entry->getInt("positionId")))
        {
            takeHolder(*office, entry);
            office->holderAbbr = entry->getText("abbr");
        }
    }
    m_table->reloadInPlace();
    btnHandle();
}

void KingdomAppointView::refreshData()
{
    m_table->reloadData();
    btnHandle();
}

// Shows one of the two buttons. A held office offers removal; a vacant one offers appointment,
// enabled only if the candidate has no office yet. With nothing chosen, the appoint button is
// visible but disabled.
void KingdomAppointView::btnHandle()
{
    const OfficeInfo* office = selected();
    const bool isHeld = office && !office->holderUid.empty();
    // Searches all the offices, not just the tab on show, so an office in the other tab also
    // blocks a second one.
    const bool hasOffice =
        std::ranges::any_of(m_offices, [this](const OfficeInfo* each) { return each->holderUid == m_uid; });
    m_appointBtn->setVisible(!isHeld);
    m_appointBtn->setEnabled(office && !hasOffice);
    m_removeBtn->setVisible(isHeld);
    m_removeBtn->setEnabled(isHeld);
}

void KingdomAppointView::clickCellHandle(RefObject* officeId)
{
    m_selected = numberIn(officeId, m_selected);
    btnHandle();
}

// Giving an office

void KingdomAppointView::onClickAppointBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    const OfficeInfo* office = selected();
    if (!office)
        return;
    // An office may have a waiting time. With appointTime 5000 and a world time of 4400, 600 are
    // left and the dialog only tells so; from 5000 on, the click goes on to the confirmation,
    // unless refuseAbroad stops it.
    const double left = office->appointTime - static_cast<double>(worldTime());
    if (left > 0)
        YesNoDialog::show(localText("138159", {CC_SECTOA(static_cast<int>(left))}));
    else if (!YesNoDialog::refuseAbroad())
        YesNoDialog::show(textWithNames("110083", {m_name, office->name}),
                          VoidCallback::create(this, &KingdomAppointView::appointedFun));
}

// Runs once the player confirms, and takes the office that is selected at that moment.
void KingdomAppointView::appointedFun()
{
    auto* command = new KingdomExecCommand;
    command->putParam("type", KingdomExecCommand::appoint);
    command->putParam("uid", m_uid);
    command->putParam("posId", std::to_string(m_selected));
    request(this, command).waitOnScreen().then(&KingdomAppointView::appointedSuccess);
}

void KingdomAppointView::appointedSuccess(ValueDict* reply)
{
    if (OfficeInfo* office = findOffice(m_offices, reply->getInt("posId")))
    {
        // Written before the event below, because the row reads these fields again when it hears
        // it.
        office->holderUid = reply->getText("uid");
        office->holderPic = reply->getText("pic");
        office->holderName = reply->getText("name");
        office->holderAbbr = reply->getText("abbr");
    }
    post(KingdomAppointCell::holderChanged, m_selected);
    btnHandle();
}

// Taking it away

void KingdomAppointView::onRemoveAppointedBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    OfficeInfo* office = selected();
    if (!YesNoDialog::refuseAbroad() && office)
        YesNoDialog::show(textWithNames("110084", {office->holderName, office->name}),
                          VoidCallback::create(this, &KingdomAppointView::removeAppointedFun))
            ->about(isStillHeld(office));
}

void KingdomAppointView::removeAppointedFun()
{
    // Checked again because the confirmation comes later than the click: by then the choice may be
    // gone or the office vacant, and there is nobody to dismiss.
    const OfficeInfo* office = selected();
    if (!office || office->holderUid.empty())
        return;
    auto* command = new KingdomExecCommand;
    command->putParam("type", KingdomExecCommand::dismiss);
    command->putParam("uid", office->holderUid);
    command->putParam("posId", std::to_string(m_selected));
    // Locks the remove button for the request, so that a second press does not send the same
    // dismissal again.
    request(this, command)
        .locks(m_removeBtn)
        .waitOnScreen()
        .then(&KingdomAppointView::removeAppointedSuccess);
}

// The reply is not read; the selected office is emptied here. Clearing holderUid is what makes it
// vacant for showOffice and btnHandle, which can then offer the appoint button again.
void KingdomAppointView::removeAppointedSuccess(RefObject* /*result*/)
{
    if (OfficeInfo* office = selected())
        office->holderUid = office->holderName = office->holderPic = "";
    post(KingdomAppointCell::holderChanged, m_selected);
    btnHandle();
}
