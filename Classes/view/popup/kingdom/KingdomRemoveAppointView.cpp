/*
 * Shows one office in a popup, with buttons that depend on whether it is held and whether the
 * king's actions are allowed. The OfficeInfo is shared with the screen that opened the popup. A
 * dismissal runs from the button through a question to the command, and only the reply empties the
 * office, tells the other views by a message and closes the popup. Handlers that close the popup
 * first copy what they still need from the office.
 */
#include "view/popup/kingdom/KingdomRemoveAppointView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Net/command/KingdomCommands.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "model/NameAndPortrait.h"
#include "view/popup/alliance/AllianceInviteView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponentOpening.h"
#include "view/popup/kingdom/KingdomOfficeCells.h"
#include "view/popup/kingdom/KingdomOffices.h"
#include "view/popup/lord/RoleInfoView.h"
#include "view/shapes/PlayerTexts.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

KingdomRemoveAppointView* KingdomRemoveAppointView::create(OfficeInfo* office, bool manage)
{
    return createWith<KingdomRemoveAppointView>(&KingdomRemoveAppointView::init, office, manage);
}

bool KingdomRemoveAppointView::init(OfficeInfo* office, bool manage)
{
    // Comes before the rest, as showOffice and showActions read it.
    m_office = office;
    PopupBaseView::init();
    setIsHDPanel(true);
    // Sheet 310 is asked for only when this frame isn't loaded yet.
    if (!CCLoadSprite::getSF("KIng_frame_02.png"))
        useSheets(this, {310});
    loadLayout(this, "KingdomRemoveAppointView", Director::shared()->getWinSize());
    showOffice();
    showActions(manage);
    closeBeside(this, m_clickArea);
    return true;
}

void KingdomRemoveAppointView::showOffice()
{
    const OfficeInfo& office = *m_office;
    showOfficePicture(m_iconNode, office);
    const std::string holder = nameWithAlliance(office.holderAbbr, office.holderName);
    // The uid decides, not the name: a dismissal leaves holderAbbr as it was, so the joined text
    // of a vacant office need not be empty.
    m_nameTxt->setString(office.holderUid.empty() ? "" : holder);
    m_titleTxt->setString(office.name);
    for (size_t i = 0; i < std::size(m_txt); ++i)
        showOfficeEffect(office, i, m_txt[i], m_tipNode[i]);
}

// A held office shows the row of buttons, a vacant one with `manage` the button to fill it and the
// line about waiting, and a vacant one without `manage` neither. The layout must be loaded by now.
void KingdomRemoveAppointView::showActions(bool manage)
{
    const bool isVacant = m_office->holderUid.empty();
    m_goBtn->setVisible(manage && isVacant);
    m_btnNode->setVisible(!isVacant);
    m_introTxt->setVisible(manage && isVacant);
    if (manage && isVacant)
    {
        // Schedule first, then call: freshTime fills the text at once instead of a second later,
        // and when there is nothing to wait for it stops the timer that was just started.
        schedule(&KingdomRemoveAppointView::freshTime, 1);
        freshTime(0);
    }
    if (!manage)
    {
        // Without the dismissal two buttons remain, which are moved to share the row.
        m_btnNodes[0]->setPosition(-103.6f, -289);
        m_btnNodes[1]->setPosition(112, -289);
        m_btnNodes[2]->setVisible(false);
    }
    constexpr const char* captions[] = {"108721", "101205", "110068"};
    for (size_t i = 0; i < std::size(captions); ++i)
        m_btnTxt[i]->setString(localText(captions[i]));
    CCCommonUtils::setButtonTitle(m_goBtn, localText("110069"));
}

/** An office that was just left stays vacant for a while. */
void KingdomRemoveAppointView::freshTime(float /*seconds*/)
{
    // appointTime is the moment from which the office can be filled again, on worldTime's clock.
    // With appointTime 1000 and a world time of 940, 60 seconds are left and the button is
    // disabled; at 1000 nothing is left, the button works and the timer ends.
    const double left = m_office->appointTime - static_cast<double>(worldTime());
    const bool isWaiting = left > 0;
    m_goBtn->setEnabled(!isWaiting);
    m_introTxt->setColor(isWaiting ? Color3B{255, 0, 0} : Color3B{255, 255, 255});
    m_introTxt->setString(isWaiting ? localText("138156", {CC_SECTOA(static_cast<int>(left))})
                                    : localText("110065"));
    if (!isWaiting)
        unschedule(&KingdomRemoveAppointView::freshTime);
}

bool KingdomRemoveAppointView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_clickArea, m_iconNode, m_titleTxt, m_nameTxt)
        .asFamily("m_txt", m_txt)
        .MEMBERS(m_txt1Value, m_txt2Value, m_txt3Value)
        .asFamily("m_tipNode", m_tipNode)
        .MEMBERS(m_goBtn, m_introTxt, m_btnNode)
        .asFamily("m_btnNode", m_btnNodes)
        .asFamily("m_btnTxt", m_btnTxt);
}

ControlHandler KingdomRemoveAppointView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onGoWorldClick", &KingdomRemoveAppointView::onGoWorldClick)
        .does("btnClick1", &KingdomRemoveAppointView::btnClick1)
        .does("btnClick2", &KingdomRemoveAppointView::btnClick2)
        .does("btnClick3", &KingdomRemoveAppointView::btnClick3);
}

// The holder

void KingdomRemoveAppointView::btnClick1(RefObject* /*sender*/, unsigned /*event*/)
{
    // Copied before closing, since the popup and its m_office may be gone afterwards.
    const std::string uid = m_office->holderUid;
    closeSelf();
    RoleInfoView::createInfoByUid(uid);
}

void KingdomRemoveAppointView::btnClick2(RefObject* /*sender*/, unsigned /*event*/)
{
    // Holds the office itself beyond closeSelf, as both name and uid are read after it.
    const CCSafeObject<OfficeInfo> office = m_office;
    closeSelf();
    MailController::getInstance()->openMailDialogViewFirst(office->holderName, office->holderUid, "", 0);
}

void KingdomRemoveAppointView::btnClick3(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_office->holderUid.empty()) // he has gone meanwhile
        return closeSelf();
    if (YesNoDialog::refuseAbroad())
        return;
    // The question names the present holder, so it goes with a check that turns false once the
    // office changes hands.
    YesNoDialog::show(textWithNames("110084", {m_office->holderName, m_office->name}),
                      VoidCallback::create(this, &KingdomRemoveAppointView::removeAppointedFun))
        ->about(isStillHeld(m_office));
}

void KingdomRemoveAppointView::removeAppointedFun()
{
    auto* command = new KingdomExecCommand;
    command->putParam("type", KingdomExecCommand::dismiss);
    // Read when the king confirms, not when he was asked.
    command->putParam("uid", m_office->holderUid);
    command->putParam("posId", std::to_string(m_office->id));
    request(this, command).waitOnScreen().then(&KingdomRemoveAppointView::removeSuccess);
}

void KingdomRemoveAppointView::removeSuccess(RefObject* /*result*/)
{
    // The office is emptied before the message goes out, so that whoever redraws on it finds the
    // office vacant. Closing comes last because the message still needs the id from m_office.
    m_office->holderUid = m_office->holderPic = m_office->holderName = "";
    post(KingdomOfficeCell::officeCleared, m_office->id);
    closeSelf();
}

// A vacant office

void KingdomRemoveAppointView::onGoWorldClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (YesNoDialog::refuseAbroad())
        return;
    const int office = m_office->id;
    closeSelf();
    // The last two arguments are the ids of a gift when KingsGiftCell opens the same panel; an
    // appointment has none.
    openPanel(AllianceInviteView::create(office, AllianceInviteView::appoint, "", ""));
}
