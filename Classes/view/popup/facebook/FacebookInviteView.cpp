/*
 * Shows friends in a grid of pictures and sends a request to those who are chosen. m_srcData keeps
 * all the records and m_data those on show; both hold the same dictionaries, so the "flag" that a
 * cell writes on a tap is the one that sending reads. A cell reports a tap by a notice, on which
 * the view updates its select button. The result of a request comes back as a notice too, and if
 * it went through, friends whose flag is not set move up into the grid.
 */
#include "view/popup/facebook/FacebookInviteView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/FBUtilies.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/ParticleFireAni.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/SocialAccount.h"
#include "Ext/SocialFriends.h"
#include "Net/command/RecordCommands.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/control/Button.h"
#include "engine/control/EditBox.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "model/NameAndPortrait.h"
#include "view/popup/facebook/FriendParts.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"

namespace
{
// Limits a request as well as the grid, because only friends on show are sent.
constexpr int mostShown = 50;
constexpr int requestsRecord = 18; // a type of "stat.log"
constexpr const char* requestText = "107087";
// The time of the last published call is saved under this key as text, so the limit also holds
// after a restart.
constexpr const char* lastCallKey = "facebookCallForHelpTime";

// Any text other than "1" counts as not chosen.
bool isChosen(const ValueDict* record)
{
    return record->getText("flag") == "1";
}
} // namespace

// A friend

FriendPicCell* FriendPicCell::create(ValueDict* record, Node* touchNode)
{
    return createWith<FriendPicCell>(&FriendPicCell::init, record, touchNode);
}

bool FriendPicCell::init(ValueDict* record, Node* touchNode)
{
    loadLayout(this, "FriendPicCell");
    // The touch is not swallowed, so the list can still scroll when a drag begins on a picture.
    touchesOnStage(this, 0, Swallow::no);
    setData(record, touchNode);
    return true;
}

bool FriendPicCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_head, m_selectNode, m_clickNode, m_nameTxt);
}

void FriendPicCell::setData(ValueDict* record, Node* touchNode)
{
    m_info = record;
    m_touchNode = touchNode;
    // A cell that is used again still has the picture of the friend before.
    m_head->removeAllChildren();
    addWebPicture(m_head, record->getText("picture"), 1.7f);
    m_selectNode->setVisible(isChosen(record));
    m_nameTxt->setString(cutName(record->getText("name"), 8, 1));
}

bool FriendPicCell::isHit(Touch* touch) const
{
    // The second test matters for a row that is scrolled partly out of the list: its picture may
    // lie under the finger where the list does not show it.
    return isTouchInside(m_clickNode, touch) && isTouchInside(m_touchNode, touch);
}

bool FriendPicCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return isHit(touch);
}

void FriendPicCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A drag that scrolls the list also begins on a picture, so the end of the touch is tested
    // again before it counts as a tap.
    if (!isTap(touch, 10) || !isHit(touch))
        return;
    // Written into the record that the view holds too, so the choice outlasts this cell.
    m_info->set("flag", isChosen(m_info) ? "0" : "1");
    m_selectNode->setVisible(isChosen(m_info));
    // Comes after the change, since the view's handler reads the flags anew.
    post(clicked);
}

// The view

FacebookInviteView* FacebookInviteView::create(const ValueArray* friends, const std::string& type)
{
    return createWith<FacebookInviteView>(&FacebookInviteView::init, friends, type);
}

FacebookInviteView::FacebookInviteView()
{
    // Both observers are taken off in the destructor; one added here needs its counterpart there.
    auto* centre = CCSafeNotificationCenter::sharedNotificationCenter();
    centre->addObserver(this, &FacebookInviteView::getRequestFriends, FBUtilies::requestResult);
    centre->addObserver(this, &FacebookInviteView::onCellClickHandle, FriendPicCell::clicked);
}

FacebookInviteView::~FacebookInviteView()
{
    auto* centre = CCSafeNotificationCenter::sharedNotificationCenter();
    centre->removeObserver(this, FBUtilies::requestResult);
    centre->removeObserver(this, FriendPicCell::clicked);
}

bool FacebookInviteView::init(const ValueArray* friends, const std::string& type)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    m_type = type;
    loadLayout(this, "InviteFriends");
    // Gives m_listContainer its final size before the table is built in it.
    stretch();
    const std::string purpose = localText(type == invitation ? "105075" : "107057");
    setTitleName(purpose);
    CCCommonUtils::setButtonTitle(m_sendBtn, purpose);
    CCCommonUtils::setButtonTitle(m_selectBtn, localText("101298"));
    CCCommonUtils::setButtonTitle(m_searchBtn, localText("115269"));
    m_editBox = addSearchBox(m_searchNode, "world_title_3.png",
                             isHD() ? m_searchNode->getContentSize() : Size(420, 44), byScreen(24, 48));
    if (isHD())
        m_editBox->setAnchorPoint({0, 0});

    // With 120 friends, the first 50 are shown and chosen, and the other 70 wait with "0" until
    // delayShowData takes them.
    for (ValueDict* record : recordsOf(friends))
    {
        m_srcData->add(record);
        record->set("flag", "0");
        if (m_data->count() < mostShown)
            choose(record);
    }
    LOG_INFO("m_srcData=%d", m_srcData->count());
    m_tabView = ListView::in(
        m_listContainer, byScreen(Size(120, 145), Size(286, 319)), [this] { return m_data->count(); },
        [this](int i)
        {
            return m_tabView->cell<FriendPicCell>(static_cast<ValueDict*>(m_data->get(i)),
                                                  m_listContainer.getObject());
        });
    m_tabView->setColumns(5);
    m_tabView->setTouchPriority(3);
    closeBeside(this, m_viewBg, 0);
    m_tip->setString(localText("107067"));
    m_fireNode1->addChild(ParticleFireAni::create());
    m_fireNode2->addChild(ParticleFireAni::create());
    return true;
}

void FacebookInviteView::stretch()
{
    float added = stretchBG(m_viewBg);
    // On HD the value from stretchBG is replaced, though the call is still needed for the
    // background. A window 2208 high gives 160.
    if (isHD())
        added = Director::shared()->getWinSize().height - 2048;
    // The list grows by the same amount as the bottom node moves down, which keeps the two from
    // overlapping.
    growDownward(m_listContainer, added);
    m_bottomNode->moveBy(0, -added);
}

// Whoever is put on show starts out chosen. Callers check the limit of the grid first.
void FacebookInviteView::choose(ValueDict* record)
{
    record->set("flag", "1");
    m_data->add(record);
}

bool FacebookInviteView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_listContainer, m_sendBtn, m_selectBtn, m_viewBg, m_fireNode1, m_fireNode2, m_bottomNode,
                 m_tip, m_desLabel, m_searchBtn, m_searchNode);
}

ControlHandler FacebookInviteView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onSendClick", &FacebookInviteView::onSendClick)
        .does("onSellectClick", &FacebookInviteView::onSellectClick)
        .does("onSearchClick", &FacebookInviteView::onSearchClick);
}

void FacebookInviteView::onEnter()
{
    PopupBaseView::onEnter();
    refreshData();
}

void FacebookInviteView::refreshData()
{
    m_tabView->reloadData();
    m_tip->setVisible(m_data->count() == 0);
}

// Choosing

void FacebookInviteView::onSellectClick(RefObject* /*sender*/, unsigned /*event*/)
{
    m_isSelectAll = !m_isSelectAll;
    showSelectButton();
    // Only the records on show change. The rest of m_srcData keeps its flags, on which
    // delayShowData relies.
    for (ValueDict* record : recordsOf(m_data))
        record->set("flag", m_isSelectAll ? "1" : "0");
    // The number of rows is the same as before, so the tip needs no update.
    m_tabView->reloadData();
}

void FacebookInviteView::onCellClickHandle(RefObject* /*object*/)
{
    // One chosen friend is enough: with 3 of 50 chosen the next press clears those 3, and with
    // none it chooses all 50.
    m_isSelectAll = std::ranges::any_of(recordsOf(m_data), isChosen);
    showSelectButton();
}

/** It says what a press would do. */
void FacebookInviteView::showSelectButton()
{
    CCCommonUtils::setButtonSprite(m_selectBtn, m_isSelectAll ? "mail_red_btn.png" : "btn_green3.png");
    CCCommonUtils::setButtonTitle(m_selectBtn, localText(m_isSelectAll ? "101298" : "102145"));
}

void FacebookInviteView::onSearchClick(RefObject* /*sender*/, unsigned /*event*/)
{
    m_isSelectAll = true;
    const std::string typed = m_editBox->getText();
    m_data->clear();
    // Searches all the friends and not the last result, so a new search is not narrowed by the one
    // before.
    for (ValueDict* record : recordsOf(m_srcData))
        if (m_data->count() < mostShown && hasInName(record->getText("name"), typed))
            choose(record);
    refreshData();
}

// Sending

void FacebookInviteView::onSendClick(RefObject* /*sender*/, unsigned /*event*/)
{
    ValueArray* ids = ValueArray::create();
    for (const ValueDict* record : recordsOf(m_data))
        if (isChosen(record))
            ids->add(record->getText("id"));
    // Kept for delayShowData, which records the number once the request has gone through.
    m_sendCount = ids->count();
    GlobalData* global = GlobalData::shared();
    FBUtilies::postFBSelectedFriendList(ids, localText(requestText), m_type);
    FBUtilies::appEventShareLog(std::to_string(global->playerInfo.serverId), global->playerInfo.level,
                                FunBuildController::getInstance()->getMainCityLv(), requestText);
    if (m_type == callForHelp && FBUtilies::fbIsLogin())
        publishCall();
    else
        LOG_INFO("fb facebook not login");
}

/** As often as the server's rule allows, and only with the player's permission. */
void FacebookInviteView::publishCall()
{
    GlobalData* global = GlobalData::shared();
    const auto found = global->facebookShareConfigs.find("call_for_help");
    // The entry may be absent or hold a null pointer; either way nothing is published.
    if (found == global->facebookShareConfigs.end() || !found->second)
    {
        LOG_INFO("fb have not call_for_help object");
        return;
    }
    const ValueDict* rule = found->second;
    UserDefaults* saved = UserDefaults::shared();
    const double last = realOf(saved->getText(lastCallKey));
    // Limit is the shortest gap between two calls. With a last call at 1000 and a Limit of 600,
    // 1599 is refused and 1600 allowed. A last time of 0 sets no gap.
    const double earliest = last > 0 ? last + rule->getDouble("Limit") : last;
    const int now = worldTime();
    if (rule->getInt("ON") != 1 || now < earliest || !FBUtilies::fbHasGranted(rule->getText("permissions")))
    {
        LOG_INFO("fb time or on key error on=%d lastTime=%f ctime=%d", rule->getInt("ON"), earliest, now);
        return;
    }
    // Saved before the dialog opens, so the gap counts from the attempt, even if the player then
    // closes the dialog without posting.
    saved->setText(lastCallKey, std::to_string(now));
    saved->flush();
    // The rule holds keys of texts, not the texts themselves; each is looked up with the player's
    // bound name filled in.
    const auto story = [rule](const char* key)
    { return localText(rule->getText(key), {SocialAccount::boundName()}); };
    FBUtilies::fbPublishFeedDialog(story("name"), story("caption"), story("linkDescription"),
                                   rule->getText("link"), rule->getText("pictureUrl"), 1,
                                   rule->getText("ref"));
    LOG_INFO("fb ask for help push ");
}

/** After a cancelled request the same friends stay, chosen as they were. */
void FacebookInviteView::getRequestFriends(RefObject* /*object*/)
{
    if (SocialFriends::gotRequest())
        scheduleOnce(&FacebookInviteView::delayShowData, 0.2f);
}

/** The next friends. */
void FacebookInviteView::delayShowData(float /*seconds*/)
{
    hint("105552");
    m_data->clear();
    // Flag "1" marks who was in the request, and "0" who was left out or is still waiting. If 3 of
    // the first 50 were left out, the next grid has those 3 and 47 new friends. When nobody is
    // left, m_data stays empty and refreshData shows the tip.
    for (ValueDict* record : recordsOf(m_srcData))
        if (m_data->count() < mostShown && !isChosen(record))
            choose(record);
    // A request without friends is not recorded.
    if (m_sendCount != 0)
    {
        ValueArray* count = ValueArray::create();
        count->add(BoxedInt::create(m_sendCount));
        (new DataRecordCommand(requestsRecord, count))->sendAndRelease();
    }
    // Comes after m_data is refilled, since both the table and the tip read its count.
    refreshData();
}
