/*
 * Serves the window's chat, its coming and going, and its questions about players and texts. Calls
 * without an answer go through inGame and keep their order; those that return something from the
 * game read it through fromGame, under the game's lock. The window leaves an action with
 * setActionAfterResume, and onResume leads to windowClosed, which schedules JNIScheduleObject to
 * replay it, so the action has to be stored first. The current channel and whether the chat is
 * showing live in the service, where the delayed callbacks and askForPlayers read them.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCINIParser.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/ChatService/ChatServiceMessageListener.h"
#include "Ext/ChatService/JNIScheduleObject.h"
#include "Ext/ChatService/WindowCalls.h"
#include "Ext/Everyday.h"
#include "Ext/ZVUrlImageCache.h"
#include "Net/NetController.h"
#include "Net/command/ChatHistoryCommands.h"
#include "controller/ChatController.h"
#include "controller/LocalController.h"
#include "controller/LuaController.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "controller/RewardController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/director/Scheduler.h"
#include "model/ItemId.h"
#include "model/MailType.h"
#include "model/ServerTime.h"
#include "model/ToolInfo.h"
#include "view/popup/dialogs/YesNoDialog.h"

// What the native window does in the chat, how it comes and goes, and what it looks up. Who writes what to
// whom stays out of the log.

namespace
{
using Service = ChatServiceGlintbox;

ChatController* chat()
{
    return ChatController::getInstance();
}

/** The game's kind for the window's channel; -1 for one that is no chat. */
int chatTypeOf(int channel)
{
    // The window and the game number their chats separately, so a channel must pass through here
    // before it reaches ChatController. requestChatMsg does without, because it is given the
    // game's kind already.
    switch (channel)
    {
    case WindowChannel::kingdom:
        return ChatInfo::kingdomChat;
    case WindowChannel::alliance:
        return ChatInfo::allianceChat;
    default:
        return -1;
    }
}

void later(TimerHandler work, float delay)
{
    // The handler is run on the single JNIScheduleObject, which is never deleted, so a timer
    // cannot outlive its target. The delay is in seconds.
    Scheduler::shared()->scheduleOnce(work, JNIScheduleObject::getInstance(), delay);
}

/** Seconds; 0 when he may send notices. */
int hornBanLeft()
{
    // A ban that has run out may give a negative distance, which is raised to 0: -30 becomes 0,
    // while 90 stays 90.
    return std::max(secondsUntil(chat()->getNoticeBanTime()), 0);
}

/** The views below the window look again, as after a popup. */
void refreshViews()
{
    const PopupViewController* popups = PopupViewController::getInstance();
    const std::string& action = JNIScheduleObject::getInstance()->actionAfterResume;
    // Counts like popupCount of JNIScheduleObject: the city shows when no view is open and none is
    // kept for going back.
    const bool showsCity = popups->getCurrViewCount() + popups->getGoBackViewCount() == 0;
    // An action about to be replayed will change the views itself, so nothing is posted for it,
    // with showPlayerInfo as the one exception. With "sendMail" pending nothing happens here; with
    // no action, no popup and the new mail list switched on, both events go out.
    if (!showsCity || !MailController::getInstance()->getIsNewMailListEnable() ||
        (!action.empty() && action != "showPlayerInfo"))
        return;
    post(PopupViewController::popupOut);
    post(PopupViewController::sceneChanged);
}

void windowClosed(int channel)
{
    const std::string& action = JNIScheduleObject::getInstance()->actionAfterResume;
    LOG_INFO("onResume: actionAfterResume=%s  chatType=%d", action.c_str(), channel);
    // Stored before anything is scheduled, because showLatestMessage and updateMailCell look at
    // the channel, not at an argument.
    Service::m_channelType = channel;
    // From here on goBackToNewMailList may open the chat again, which it does not do while one
    // counts as showing.
    Service::isChatShowing = Service::isForumShowing = false;
    // Runs while the action is still in place, since its decision depends on it; handleResume may
    // clear it later.
    refreshViews();
    // Replayed by a timer a moment later, so the rest of this function is finished before a popup
    // opens.
    if (!action.empty())
        later(&JNIScheduleObject::handleResume, 0.01f);
    // Of kingdom and alliance the latest line is shown after a second; all other channels go
    // straight on to the waiting countdown.
    if (channel == WindowChannel::kingdom || channel == WindowChannel::alliance)
        later(&JNIScheduleObject::showLatestMessage, 1); // and the notices that have waited
    else
        LuaController::getInstance()->showWaitingCountdown();
    // Due after handleResume, which waits only 0.01 seconds. If that has set isChatDialogNeedBack
    // by then, updateMailCell keeps the channel for the way back; otherwise it resets it.
    if (channel == WindowChannel::persons || channel == WindowChannel::chatRoom)
        later(&JNIScheduleObject::updateMailCell, 1);
    Service::notifyReturn2dxGame();
}

void askForPlayers(const std::string& uids)
{
    LOG_INFO("getMultiUserInfo: %s", uids.c_str());
    // Stored first, since both ways below end in JNIScheduleObject::getMultiUserInfo, which takes
    // the uids from this field and empties it. A request that follows within the 0.1 seconds of
    // the timer replaces the uids of the one before.
    Service::uidStr = uids;
    // With the game on the screen a short timer will do. While the window covers it there are no
    // frames to run timers, so the callback is called directly below.
    if (!Service::isChatShowing)
    {
        LOG_INFO("getMultiUserInfo: 1 scheduled");
        later(&JNIScheduleObject::getMultiUserInfo, 0.1f);
    }
    else if (!NetController::shared()->isProcessing())
    {
        // Only when no other command is under way. Otherwise the request is given up and not
        // repeated; its uids stay in the field until the next request overwrites them.
        LOG_INFO("getMultiUserInfo: 2 called");
        JNIScheduleObject::getInstance()->getMultiUserInfo(0);
    }
    else
        LOG_INFO("getMultiUserInfo: 3 aborted, since another command is processing");
}

jstring textFor(JNIEnv* env, const std::string& key, const std::vector<std::string>& arguments = {})
{
    // The text leaves the lambda as a string of its own, so the Java string can be made after the
    // lock has been released. The return type is spelt out because the bare "" at the end would
    // otherwise count as a const char*.
    const std::string text = fromGame(
        [&]() -> std::string
        {
            // Null as long as no language is loaded; the window then gets an empty text instead of
            // an answer that fails.
            if (const CCINIParser* texts = LocalController::shared()->TextINIManager())
                return texts->getObjectByKey(key, arguments);
            LOG_INFO("lang do not init!");
            return "";
        });
    return JavaBridge::toJava(env, text);
}
} // namespace

// The jclass in second place marks static methods on the Java side. Parameters must match the Java
// declaration in type and order, because the lookup by name does not compare them for functions
// without overloads.
extern "C"
{
    // Writing

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_sendChatMessage(JNIEnv* env, jclass,
                                                                                   jstring msg, jint type,
                                                                                   jint sendLocalTime)
    {
        inGame(
            [text = textOf(env, msg), type, sendLocalTime]
            {
                // Gives the length in bytes in place of the words, which are to stay out of the
                // log.
                LOG_INFO("msg : %zu bytes  type:%d sendLocalTime : %i", text.size(), type, sendLocalTime);
                // The type that comes in is the window's channel and is translated first. The time
                // goes on as text, as ChatController expects it.
                chat()->sendCountryChat(text.c_str(), chatTypeOf(type), ChatInfo::ownWords,
                                        CC_ITOA(sendLocalTime), "", nullptr);
            });
    }

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_sendHornMessage(JNIEnv* env, jclass,
                                                                                   jstring msg,
                                                                                   jboolean usePoint,
                                                                                   jint sendLocalTime)
    {
        inGame(
            [text = textOf(env, msg), usePoint, sendLocalTime]
            {
                LOG_INFO("usePoint:%d  sendLocalTime:%i", usePoint, sendLocalTime);
                chat()->sendNotice(text, ItemId::horn, usePoint, CC_ITOA(sendLocalTime));
            });
    }

    JNIEXPORT jint JNICALL Java_com_norq_chatservice_host_GameHost_isHornEnough(JNIEnv*, jclass)
    {
        // Answers with a price, not with yes or no: 0 when at least one horn is in stock,
        // otherwise what a notice costs. With 3 horns the answer is 0; with none and a price of
        // 200 it is 200.
        return fromGame([] { return toolOf(ItemId::horn).getCNT() > 0 ? 0 : chat()->getNoticePrice(); });
    }

    JNIEXPORT jboolean JNICALL Java_com_norq_chatservice_host_GameHost_isCornEnough(JNIEnv*, jclass,
                                                                                    jint amount)
    {
        // The amount is compared with the player's gold, whatever the name of the native suggests.
        return fromGame([=]
                        { return CCCommonUtils::isEnoughResourceByType(RewardController::gold, amount); });
    }

    JNIEXPORT jint JNICALL Java_com_norq_chatservice_host_GameHost_getHornBanedTime(JNIEnv*, jclass)
    {
        // Both values are read under one lock, so they belong to the same moment and the choice
        // below fits the time that is returned.
        const auto [left, isCovered] =
            fromGame([] { return std::pair(hornBanLeft(), Service::isChatShowing); });
        // Without a ban no dialog is made, and the window may go on.
        if (left <= 0)
            return 0;
        // The time is copied under its own name, because a structured binding cannot be captured
        // directly in every language standard. The copy also lets the dialog be built after this
        // call has returned.
        const auto tell = [left = left]
        {
            YesNoDialog::showYesDialog(localText("105334") + "\n" + localText("105335") + CC_SECTOA(left),
                                       false, nullptr, false);
        };
        // While the chat covers the game no frame would come to run posted work, so inGame is
        // used, which runs it at once. Otherwise the dialog waits until the game is on the screen.
        if (isCovered)
            inGame(tell); // closes the window first
        else
            afterReturn(tell);
        // The window learns the seconds as well, whether or not the dialog has appeared yet.
        return left;
    }

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_onTextChanged(JNIEnv* env, jclass,
                                                                                 jstring text)
    {
        inGame(
            [typed = textOf(env, text)]
            {
                // Looked up when the work runs, not when Java calls: the listener may have come or
                // gone in between. Without one the text is dropped.
                if (Service::sendMessageListener)
                    Service::sendMessageListener->onTextChanged(typed);
            });
    }

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_sendMessage(JNIEnv* env, jclass,
                                                                               jstring msg)
    {
        inGame(
            [text = textOf(env, msg)]
            {
                // Handed to whoever listens at this moment; this path does not go through
                // ChatController, unlike sendChatMessage.
                if (Service::sendMessageListener)
                    Service::sendMessageListener->sendMessage(text);
            });
    }

    // History

    /** The game's kind of chat, not the window's channel. */
    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_requestChatMsg(JNIEnv*, jclass, jint type)
    {
        inGame([=] { chat()->sendRequestChatFromAndroid(type); });
    }

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_getMsgBySeqId(JNIEnv* env, jclass,
                                                                                 jint minSeq, jint maxSeq,
                                                                                 jint channelType,
                                                                                 jstring channelId)
    {
        inGame(
            [=, id = textOf(env, channelId)]
            {
                LOG_INFO("minSeq %d maxSeq %d channelType %d channelId %s", minSeq, maxSeq, channelType,
                         id.c_str());
                (new GetMsgBySeqIdCommand(minSeq, maxSeq, channelType, id))->sendAndRelease();
            });
    }

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_postCurChannel(JNIEnv*, jclass,
                                                                                  jint channel)
    {
        // Replaces the channel while the window is open. windowClosed sets the same field once
        // more with the channel it is given.
        inGame([=] { Service::m_channelType = channel; });
    }

    // Other players

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_shieldPlayer(JNIEnv* env, jclass,
                                                                                jstring uid)
    {
        inGame([uid = textOf(env, uid)] { chat()->shieldPlayer(uid); });
    }

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_unShieldPlayer(JNIEnv* env, jclass,
                                                                                  jstring uid, jstring name)
    {
        inGame([uid = textOf(env, uid), name = textOf(env, name)] { chat()->unShieldPlayer(uid, name); });
    }

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_banPlayerByIndex(JNIEnv* env, jclass,
                                                                                    jstring uid,
                                                                                    jint banTimeIndex)
    {
        inGame(
            [uid = textOf(env, uid), banTimeIndex]
            {
                LOG_INFO("uidStr : %s banTimeIndex : %d", uid.c_str(), banTimeIndex);
                // The number is an index and is passed on as such; it is not turned into a length
                // of time here.
                chat()->banPlayer(uid, banTimeIndex);
            });
    }

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_unBanPlayer(JNIEnv* env, jclass,
                                                                               jstring uid)
    {
        inGame([uid = textOf(env, uid)] { chat()->unBanPlayer(uid); });
    }

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_joinAnnounceInvitation(JNIEnv* env, jclass,
                                                                                          jstring allianceId)
    {
        inGame([allianceId = textOf(env, allianceId)] { chat()->joinAnnounceInvitation(allianceId); });
    }

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_searchPlayer(JNIEnv* env, jclass,
                                                                                jstring name)
    {
        inGame([name = textOf(env, name)] { MailController::getInstance()->searchPlayer(name); });
    }

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_getAllianceMember(JNIEnv*, jclass)
    {
        inGame([] { MailController::getInstance()->getAllianceMember(); });
    }

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_getMultiUserInfo(JNIEnv* env, jclass,
                                                                                    jstring uids)
    {
        // Runs askForPlayers as work of the game, because it touches the service's shared uid list
        // and may schedule a timer.
        inGame([uids = textOf(env, uids)] { askForPlayers(uids); });
    }

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_reportCustomHeadImg(JNIEnv* env, jclass,
                                                                                       jstring uid)
    {
        inGame([uid = textOf(env, uid)] { chat()->reportCustomHeadPic(uid); });
    }

    // Translation

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_callQMApi(JNIEnv*, jclass)
    {
        inGame([] { chat()->callQMApiForGoogleTranslate(); });
    }

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_translateMsgByLua(JNIEnv* env, jclass,
                                                                                     jstring originMsg,
                                                                                     jstring targetLang)
    {
        inGame(
            [text = textOf(env, originMsg), language = textOf(env, targetLang)]
            {
                // The message appears only by its size; the language is no secret and is written
                // out.
                LOG_INFO("originMsgStr : %zu bytes targetLangStr : %s", text.size(), language.c_str());
                LuaController::getInstance()->translate(text, language, 0, LuaController::TRANSLATE_CHAT);
            });
    }

    /** No script pack translates so far. Asking the scripts would start them on this thread. */
    JNIEXPORT jboolean JNICALL Java_com_norq_chatservice_host_GameHost_canTransalteByLua(JNIEnv*, jclass)
    {
        LOG_INFO("canTransalteByLua");
        return false;
    }

    // Coming and going

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_onBackPressed(JNIEnv*, jclass)
    {
        inGame(
            []
            {
                // The check belongs inside the work, as the listener can be gone by the time it
                // runs. Without a listener the key has no effect here.
                if (Service::sendMessageListener)
                    Service::sendMessageListener->onBackPressed();
            });
    }

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_set2dxViewHeight(JNIEnv*, jclass,
                                                                                    jint height, jint unused)
    {
        inGame(
            [=]
            {
                if (Service::sendMessageListener)
                    Service::sendMessageListener->setHeightFromNative(height, unused);
            });
    }

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_setActionAfterResume(
        JNIEnv* env, jclass, jstring action, jstring uid, jstring name, jstring attachmentId,
        jboolean returnToChat)
    {
        inGame(
            [action = textOf(env, action), uid = textOf(env, uid), name = textOf(env, name),
             attachmentId = textOf(env, attachmentId), returnToChat]
            {
                // Shows arguments whose meaning depends on the action: for gotoCoordinate, a uid
                // of 512 and a name of 300 are x and y.
                LOG_INFO("setActionAfterResume: actionAfterResume=%s uid=%s name=%s attachmentId=%s",
                         action.c_str(), uid.c_str(), name.c_str(), attachmentId.c_str());
                JNIScheduleObject* pending = JNIScheduleObject::getInstance();
                // All five fields are replaced together, so no argument of an earlier action stays
                // behind. If the window sets two actions before it closes, only the second is
                // replayed.
                pending->actionAfterResume = action;
                pending->uid = uid;
                pending->name = name;
                pending->attachmentId = attachmentId;
                // Decides in handleResume whether the closing of the popup is observed and the
                // window comes back.
                pending->returnToChatAfterPopup = returnToChat;
            });
    }

    JNIEXPORT void JNICALL Java_com_norq_chatservice_host_GameHost_onResume(JNIEnv*, jclass, jint chatType)
    {
        // Not inGame, which would run at once while the window still covers the game: windowClosed
        // schedules timers and wakes views, and these need a game that draws again.
        afterReturn([=] { windowClosed(chatType); });
    }

    // Looking things up

    JNIEXPORT jstring JNICALL Java_com_norq_chatservice_host_GameHost_getCustomHeadPicUrl(JNIEnv* env, jclass,
                                                                                          jstring uid,
                                                                                          jint picVer)
    {
        // Taken before the lock, which is then held for the look-up alone. The lambda may use the
        // local by reference, since fromGame calls it before returning; work for inGame has to own
        // its copies.
        const std::string player = textOf(env, uid);
        // The argument is finished before toJava begins, so the lock is free again when the Java
        // string is made.
        return JavaBridge::toJava(env,
                                  fromGame([&] { return CCCommonUtils::getCustomPicUrl(player, picVer); }));
    }

    JNIEXPORT jstring JNICALL Java_com_norq_chatservice_host_GameHost_getCustomHeadPic(JNIEnv* env, jclass,
                                                                                       jstring url)
    {
        const std::string address = textOf(env, url);
        return JavaBridge::toJava(env,
                                  fromGame([&] { return ZVUrlImageCache::shared()->getCachePath(address); }));
    }

    JNIEXPORT jstring JNICALL Java_com_norq_chatservice_host_GameHost_getNameById(JNIEnv* env, jclass,
                                                                                  jstring id)
    {
        const std::string row = textOf(env, id);
        return JavaBridge::toJava(env, fromGame([&] { return CCCommonUtils::getNameById(row); }));
    }

    JNIEXPORT jstring JNICALL Java_com_norq_chatservice_host_GameHost_getPropById(JNIEnv* env, jclass,
                                                                                  jstring id, jstring key)
    {
        const std::string row = textOf(env, id);
        const std::string property = textOf(env, key);
        return JavaBridge::toJava(env, fromGame([&] { return CCCommonUtils::getPropById(row, property); }));
    }

    JNIEXPORT jstring JNICALL Java_com_norq_chatservice_host_GameHost_getPicByType(JNIEnv* env, jclass,
                                                                                   jint rewardType,
                                                                                   jint value)
    {
        // Plain numbers are copied, and the result leaves the lock before it is converted.
        return JavaBridge::toJava(
            env, fromGame([=] { return RewardController::getInstance()->getPicByType(rewardType, value); }));
    }

    JNIEXPORT jstring JNICALL Java_com_norq_chatservice_host_GameHost_getPointByIndex(JNIEnv* env, jclass,
                                                                                      jint index)
    {
        return JavaBridge::toJava(
            env, fromGame([=] { return MailController::getInstance()->getPointByOccupyIdx(index); }));
    }

    JNIEXPORT jstring JNICALL Java_com_norq_chatservice_host_GameHost_getLang(JNIEnv* env, jclass,
                                                                              jstring key)
    {
        // Without arguments textFor uses its empty default list, and the key alone decides the
        // text.
        return textFor(env, textOf(env, key));
    }

    JNIEXPORT jstring JNICALL Java_com_norq_chatservice_host_GameHost_getLang1ByKey(JNIEnv* env, jclass,
                                                                                    jstring key,
                                                                                    jstring first)
    {
        return textFor(env, textOf(env, key), {textOf(env, first)});
    }

    JNIEXPORT jstring JNICALL Java_com_norq_chatservice_host_GameHost_getLang2ByKey(JNIEnv* env, jclass,
                                                                                    jstring key,
                                                                                    jstring first,
                                                                                    jstring second)
    {
        // Elements of a braced list are evaluated from left to right, so they are read and stored
        // in the order in which the window gave them.
        return textFor(env, textOf(env, key), {textOf(env, first), textOf(env, second)});
    }

    JNIEXPORT jstring JNICALL Java_com_norq_chatservice_host_GameHost_getLang3ByKey(
        JNIEnv* env, jclass, jstring key, jstring first, jstring second, jstring third)
    {
        // A null argument becomes an empty text but keeps its place: "a", null and "c" arrive as
        // three entries with an empty one in the middle, so the third never slips into second
        // place.
        return textFor(env, textOf(env, key), {textOf(env, first), textOf(env, second), textOf(env, third)});
    }
}
