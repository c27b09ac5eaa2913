/*
 * Replays what the native window asked for and, where wanted, brings the window back afterwards.
 * handleResume hands the stored action and its arguments to perform; if a return is due, it starts
 * to observe closing popups. Either observer leads to goBackToNewMailList once the number of
 * popups equals the one the service remembers, and forgetReturn then takes down all that the wait
 * has set up. The remaining callbacks are run by timers from the window's natives and bring the
 * HUD, the mail list and the stored player requests up to date.
 */
#include "Ext/ChatService/JNIScheduleObject.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "controller/ChatController.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "controller/SeaMonsterController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/director/Scheduler.h"
#include "model/ChatInfo.h"
#include "model/MailInfo.h"
#include "model/MailType.h"
#include "model/StoredMails.h"
#include "scene/cropscene/ShownCity.h"
#include "view/popup/PopupBaseView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/world/GoToTile.h"

namespace
{
using Service = ChatServiceGlintbox;

// Used twice: perform opens the mail by it, and goBackToNewMailList then chooses the channel list
// instead of the chat.
constexpr const char* showMail = "showMailPopup";
constexpr const char* showModerator = "showPlayerInfo@mod";

// Adds the views on show and those kept for going back, since both count against
// m_curPopupWindowNum.
int popupCount()
{
    const PopupViewController* popups = PopupViewController::getInstance();
    return popups->getCurrViewCount() + popups->getGoBackViewCount();
}

// The numbers come as text, because gotoCoordinate borrows the uid and name fields for x and y.
void goToCoordinates(const std::string& x, const std::string& y)
{
    const Point tile(wholeOf(x), wholeOf(y));
    if (shownMap() && popupCount() > 0)
        PopupViewController::getInstance()->removeAllPopupView();
    goToTileAndOpenIt(WorldController::getIndexByPoint(tile), tile);
}

void openMail(const std::string& uid)
{
    LOG_HERE("showMailPopup uid:%s", uid.c_str());
    // A uid without a stored mail opens nothing.
    if (MailInfo* mail = storedMail(uid))
    {
        LOG_HERE("mailInfo!=NULL");
        MailController::getInstance()->showMailPopupFromAnroid(mail);
    }
}
} // namespace

JNIScheduleObject* JNIScheduleObject::getInstance()
{
    // Created at the first call and never deleted, so timers and observers may hold the bare
    // pointer.
    static auto* instance = new JNIScheduleObject();
    return instance;
}

// What the window asked for

void JNIScheduleObject::handleResume(float)
{
    LOG_INFO("JNIScheduleObject::handleResume %s", actionAfterResume.c_str());
    // goBackToNewMailList refuses to reopen anything while this is false.
    Service::isChatDialogNeedBack = true;
    // An unknown action, the empty one included, ends here: nothing is observed and the arguments
    // stay.
    if (!perform())
        return;
    // Tested after perform, which may have cleared returnToChatAfterPopup for a native mail. The
    // second half keeps the observers from being added twice while an earlier return still waits.
    if (returnToChatAfterPopup && !waitingForReturnToChatAfterPopup)
    {
        // On this branch the action's name is kept, because goBackToNewMailList picks the window
        // to open by it.
        waitingForReturnToChatAfterPopup = true;
        CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(
            this, &JNIScheduleObject::popupCloseEvent, PopupBaseView::closeEvent);
        CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(this, &JNIScheduleObject::popupOut,
                                                                          PopupViewController::popupOut);
    }
    else
        actionAfterResume.clear();
    // perform has used the arguments up; the next action must not inherit them. From here on
    // waitingForReturnToChatAfterPopup alone stands for the return.
    uid.clear();
    name.clear();
    attachmentId.clear();
    returnToChatAfterPopup = false;
}

/** False for an action that the game does not know. */
bool JNIScheduleObject::perform()
{
    ChatController* chat = ChatController::getInstance();
    const std::string& action = actionAfterResume;
    if (action == "joinAlliance")
        chat->joinAlliance(uid);
    else if (action == "sendMail")
    {
        // Cleared before handleResume tests it, so no observer is added for this action.
        if (Service::enableNativeMail)
            returnToChatAfterPopup = false; // the window shows the conversation
        chat->sendMail(name, uid);
    }
    else if (action == "showPlayerInfo" || action == showModerator)
        chat->showPlayerInfo(uid);
    else if (action == "joinAllianceBtnClick")
        chat->joinAllianceBtnClick();
    else if (action == "viewBattleReport")
    {
        LOG_INFO("JNIScheduleObject viewBattleReport");
        chat->viewBattleReport(uid, attachmentId);
    }
    else if (action == "viewDetectReport")
    {
        LOG_INFO("JNIScheduleObject viewDetectReport");
        chat->viewDetectReport(uid, attachmentId);
    }
    else if (action == "banPlayer")
        chat->shieldPlayer(uid);
    else if (action == "inviteJoinAlliance")
        chat->inviteJoinAlliance(uid, name);
    else if (action == "gotoCoordinate")
        goToCoordinates(uid, name);
    else if (action == "jionSeaMonster")
    {
        LOG_INFO("JNIScheduleObject jionSeaMonster");
        SeaMonsterController::getInstance()->resolveSeaMonsterInviteAndroid(attachmentId);
    }
    else if (action == showMail)
        openMail(uid);
    else if (action == "showEquipment")
    {
        LOG_INFO("JNIScheduleObject showEquipment");
        chat->viewEquipment(attachmentId);
    }
    else
        return false;
    return true;
}

// Back to the window

void JNIScheduleObject::popupCloseEvent(RefObject*)
{
    LOG_INFO("popupCloseEvent isChatDialogNeedBack = %d", Service::isChatDialogNeedBack);
    LOG_INFO("popupCloseEvent waitingForReturnToChatAfterPopup = %d", waitingForReturnToChatAfterPopup);
    LOG_INFO("popupCloseEvent popUpCount = %d m_curPopupWindowNum = %d", popupCount(),
             Service::m_curPopupWindowNum);
    // With 1 remembered, an opened popup makes 2, and the count is back at 1 when it has closed.
    // If a second one lies on top, closing that only leads from 3 to 2, and the wait goes on.
    if (popupCount() == Service::m_curPopupWindowNum)
        goBackToNewMailList();
}

/** A closed popup lives on while it waits for a reply or a picture: nobody waits with it. */
void JNIScheduleObject::popupOut(RefObject*)
{
    // In the next frame: whoever closes one popup for another has opened that by then.
    Scheduler::shared()->scheduleOnce(&JNIScheduleObject::returnIfClosed, this);
}

void JNIScheduleObject::returnIfClosed(float)
{
    // A popup that replaced the closed one is counted by now: 2 against a remembered 1 keeps the
    // return waiting.
    if (popupCount() == Service::m_curPopupWindowNum)
        goBackToNewMailList();
}

void JNIScheduleObject::goBackToNewMailList()
{
    // Both observers may report the same closing. The first to get through clears these flags, so
    // the second stops here.
    if (!waitingForReturnToChatAfterPopup || !Service::isChatDialogNeedBack)
        return;
    // Opening the window ends every return, so this one is over before.
    const std::string action = actionAfterResume;
    // Clears actionAfterResume, which is why the name was copied above: a reference would compare
    // as empty below.
    forgetReturn();
    Service::m_rememberPosition = true;
    if (action == showMail)
    {
        // A mail leads back to the list of channels, with none of them chosen.
        Service::m_channelType = WindowChannel::none;
        Service::showChannelListFrom2dx(true);
    }
    else if (!Service::isChatShowing)
    {
        // Only the moderator's variant sets this state; a plain showPlayerInfo goes straight back
        // to the chat.
        if (action == showModerator)
            Service::setContactModState();
        Service::showChatActivityFrom2dx();
    }
}

void JNIScheduleObject::stopReturnToChat()
{
    LOG_HERE("stopReturnToChat 1");
    // An action that is stored but not yet replayed survives this call, since only a return that
    // already waits is given up.
    if (!waitingForReturnToChatAfterPopup)
        return;
    LOG_HERE("stopReturnToChat 2");
    forgetReturn();
}

void JNIScheduleObject::forgetReturn()
{
    // A check that popupOut has put off to the next frame could otherwise run against a return
    // begun in the meantime.
    Scheduler::shared()->unschedule(&JNIScheduleObject::returnIfClosed, this);
    waitingForReturnToChatAfterPopup = false;
    Service::isChatDialogNeedBack = false;
    actionAfterResume.clear();
    // Both observers go together, so that the next handleResume can add them afresh.
    CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(this, PopupBaseView::closeEvent);
    CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(this, PopupViewController::popupOut);
}

// After the window has closed, or has asked

void JNIScheduleObject::showLatestMessage(float)
{
    LOG_INFO("JNIScheduleObject::showLatestMessage");
    UIComponent* hud = UIComponent::getInstance();
    const bool isKingdom = Service::m_channelType == WindowChannel::kingdom;
    if (isKingdom || Service::m_channelType == WindowChannel::alliance)
    {
        // Kingdom gives true and kingdomChat, alliance false and allianceChat. Other channels
        // leave the icon and the latest message alone and only refresh the HUD.
        hud->showCountryIcon(isKingdom);
        ChatController::getInstance()->showLatestMessage(isKingdom ? ChatInfo::kingdomChat
                                                                   : ChatInfo::allianceChat);
    }
    hud->refreshUIComponent();
}

void JNIScheduleObject::updateMailCell(float)
{
    LOG_INFO("updateMailCell");
    MailController* mails = MailController::getInstance();
    mails->updateMailList();
    UIComponent::getInstance()->refreshUIComponent();
    mails->mailMsgBatches->clear();
    Service::m_curSendMailIndex = 0;
    // While a return to the window is still wanted, the channel is kept.
    if (!Service::isChatDialogNeedBack)
        Service::m_channelType = WindowChannel::none;
}

void JNIScheduleObject::refreshMailWriteName(float)
{
    LOG_INFO("refreshMailWriteName");
    post("mail.room.name.refresh");
}

void JNIScheduleObject::getMultiUserInfo(float)
{
    LOG_INFO("JNIScheduleObject::getMultiUserInfo");
    // Reads and empties uidStr in one step: "12|34" gives the two uids 12 and 34, and the field is
    // free for the next request.
    const std::vector<std::string> uids = CCCommonUtils::splitString(std::exchange(Service::uidStr, ""), "|");
    ChatController::getInstance()->getMultiUserInfo(uids);
}

void JNIScheduleObject::refreshUI(float)
{
    LOG_HERE("refreshUI");
    UIComponent::getInstance()->updateMailNum(nullptr);
}
