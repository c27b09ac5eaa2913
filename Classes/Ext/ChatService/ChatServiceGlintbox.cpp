/*
 * Passes the game's chat, mail and room events to static Java methods of the shell, and asks it a
 * few questions in turn. Most calls go through the small helpers at the top, which differ in
 * whether they check the switch, log a failed call or read an answer. The functions that open
 * something first make sure that the Java method exists, then open the outer page and only then
 * call Java; the flags for what is showing are shared between them and the exit. Larger records
 * aren't passed along: the window is told an index.
 */
#include "Ext/ChatService/ChatServiceGlintbox.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/ChatService/JNIScheduleObject.h"
#include "Ext/Everyday.h"
#include "Ext/OuterPage.h"
#include "controller/ChatController.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "controller/UploadImageController.h"
#include "engine/base/Log.h"
#include "engine/platform/JavaBridge.h"
#include "model/GlobalData.h"
#include "view/popup/offers/VipUtil.h"

#include <cstring>

namespace
{
constexpr const char* window = "com/norq/chatservice/controller/ServiceInterface";
constexpr const char* inputField = "com/norq/chatservice/controller/inputfield/InputViewServiceInterface";
constexpr int translatesByScript = 2;

// The outcome is dropped, so a call that the shell can't take leaves no trace here.
template <class... Args>
void tell(const JavaMethod& method, const Args&... args)
{
    if (ChatServiceGlintbox::enableNativeChat)
        JavaBridge::tryRun(method, args...);
}

/** One that the log misses, when the condition holds. */
template <class... Args>
void tellWhen(bool condition, const JavaMethod& method, const Args&... args)
{
    // The condition stands in for the switch, which isn't tested here. When it is false, neither
    // the call nor the log line happens. The log gets the place stored in the method, not that of
    // this helper.
    if (condition && !JavaBridge::tryRun(method, args...))
        Log::writeHere(LogLevel::info, method.place.function, method.place.file, method.place.line, "2");
}

std::string ask(const JavaMethod& method)
{
    if (!ChatServiceGlintbox::enableNativeChat)
        return {};
    // Two kinds of absence: the outer optional is empty when the call failed, the inner one when
    // the call went through but brought no usable text. Only the second is reported, and the
    // caller gets "" for both.
    const auto answer = JavaBridge::tryCall<std::optional<std::string>>(method);
    if (answer && !*answer)
        ChatServiceGlintbox::trackUnreadableText(method.place);
    return answer ? answer->value_or("") : "";
}

bool askIf(const JavaMethod& method, const std::string& text)
{
    // False can also mean that chat is off or that the call failed, not just that Java said no.
    return ChatServiceGlintbox::enableNativeChat && JavaBridge::tryCall<bool>(method, text).value_or(false);
}

bool listsMails()
{
    return MailController::getInstance()->getIsNewMailListEnable();
}

bool translates()
{
    return ChatServiceGlintbox::m_autoTranslateWithGoogle == translatesByScript;
}
} // namespace

// The window

void ChatServiceGlintbox::showChatActivityFrom2dx()
{
    // Leaving early while the chat shows also protects the popup count below from being
    // overwritten.
    if (!enableNativeChat || isChatShowing)
        return;
    const PopupViewController* popups = PopupViewController::getInstance();
    // Popups on the screen and those kept for going back both count: 2 and 1 give 3.
    m_curPopupWindowNum = popups->getCurrViewCount() + popups->getGoBackViewCount();
    // Language and notice setting go out before the window opens, so that it starts with the
    // current values. They are sent even when the check below ends the opening.
    setGameLanguage();
    setChatHorn();
    const JavaMethod show{window, "showChatActivityFrom2dx", "(IIIZZZ)V"};
    // Has to come before the steps below: without the method no pending return is cancelled, no
    // outer page opens and isChatShowing stays false.
    if (!JavaBridge::has(show))
        return;
    JNIScheduleObject::getInstance()->stopReturnToChat();
    OuterPage::open();
    ChatController* chat = ChatController::getInstance();
    // The arguments follow the signature, three ints and then three booleans, which is why the
    // upload flag is compared with 1 here.
    JavaBridge::tryRun(show, chat->getNoticeCharMax(), m_channelType, chat->m_chatInterval,
                       m_rememberPosition, UploadImageController::shared()->getUploadImageFlag() == 1,
                       m_isNoticItemUsed);
    isChatShowing = true;
    // Good for one opening only, so it is reset after the call above has read it.
    m_rememberPosition = false;
}

void ChatServiceGlintbox::showChannelListFrom2dx(bool flag)
{
    const JavaMethod show{window, "showChannelListFrom2dx", "(Z)V"};
    // isChatShowing isn't asked here, so the list can be called for while the chat is up.
    if (!enableNativeChat || !listsMails() || !JavaBridge::has(show))
        return;
    JNIScheduleObject::getInstance()->stopReturnToChat();
    // Set before the calls below, so whatever runs inside them already finds the window showing.
    // The chat and the forum set it after their call.
    isChatShowing = true;
    MailController::getInstance()->getAllianceMember();
    OuterPage::open();
    JavaBridge::tryRun(show, flag);
}

void ChatServiceGlintbox::showForumFrom2dx(const char* url)
{
    const JavaMethod show{window, "showForumFrom2dx", "(Ljava/lang/String;)V"};
    // Chat and forum exclude each other, since the forum raises the chat's flag too.
    if (!enableNativeChat || isChatShowing || isForumShowing || !JavaBridge::has(show))
        return;
    setGameLanguage();
    OuterPage::open();
    JavaBridge::tryRun(show, url);
    // Both flags go up together and exitChatActivityFrom2dx clears both. While they are set,
    // showChatActivityFrom2dx returns at once.
    isChatShowing = isForumShowing = true;
}

void ChatServiceGlintbox::showMemberSelectorFrom2dx()
{
    const JavaMethod show{window, "showMemberSelectorFrom2dx", "()V"};
    // The selector needs the chat to be closed but raises no flag of its own, so nothing has to be
    // cleared after it.
    if (!enableNativeChat || isChatShowing || !JavaBridge::has(show))
        return;
    OuterPage::open();
    JavaBridge::tryRun(show);
}

void ChatServiceGlintbox::exitChatActivityFrom2dx()
{
    // The flags drop only once the call went through; with chat off or a failed call they stay as
    // they were.
    if (enableNativeChat && JavaBridge::tryRun({window, "exitChatActivityFrom2dx", "()V"}))
        isChatShowing = isForumShowing = false;
}

void ChatServiceGlintbox::notifyReturn2dxGame()
{
    tell({window, "onReturn2dxGame", "()V"});
}

void ChatServiceGlintbox::stopReturnToChat()
{
    JNIScheduleObject::getInstance()->stopReturnToChat();
}

void ChatServiceGlintbox::toggleFullScreen(bool full)
{
    tell({window, "toggleFullScreen", "(Z)V"}, full);
}

void ChatServiceGlintbox::setContactModState()
{
    // The condition is the switch itself, so the only difference from tell() is the log line for a
    // failed call.
    tellWhen(enableNativeChat, {window, "setContactModState", "()V"});
}

void ChatServiceGlintbox::postUIShow()
{
    tellWhen(listsMails(), {window, "postUIShow", "()V"});
}

void ChatServiceGlintbox::flyHint(const std::string& icon, const std::string& title, const std::string& text,
                                  float duration, float y, bool useDefault)
{
    tell({window, "flyHint", "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;FFZ)V"}, icon, title,
         text, duration, y, useDefault);
}

void ChatServiceGlintbox::flySystemUpdateHint(double remaining, bool isCountdown, bool showAtOnce,
                                              const std::string& text, const std::string& icon)
{
    // Only a time that has run out is passed on, with both text and icon: 0 or -3 goes through, 5
    // doesn't. In the log 1 means held back here, 2 a failed call and 3 a call that went through.
    if (!enableNativeChat || remaining > 0 || text.empty() || icon.empty())
    {
        LOG_INFO("flySystemUpdateHint 1");
        return;
    }
    const bool isSent =
        JavaBridge::tryRun({window, "flySystemUpdateHint", "(DZZLjava/lang/String;Ljava/lang/String;)V"},
                           remaining, isCountdown, showAtOnce, text, icon);
    LOG_INFO(isSent ? "flySystemUpdateHint 3" : "flySystemUpdateHint 2");
}

// The text input

void ChatServiceGlintbox::showChatInputView()
{
    tell({inputField, "showChatInputView", "()V"});
}

void ChatServiceGlintbox::hideChatInputView()
{
    tell({inputField, "hideChatInputView", "()V"});
}

void ChatServiceGlintbox::enableChatInputView()
{
    tell({inputField, "enableChatInputView", "()V"});
}

void ChatServiceGlintbox::disableChatInputView()
{
    tell({inputField, "disableChatInputView", "()V"});
}

std::string ChatServiceGlintbox::getChatInputText()
{
    // An empty field and a failed call look the same to the caller.
    return ask({inputField, "getChatInputText", "()Ljava/lang/String;"});
}

void ChatServiceGlintbox::setSendButtonText(const char* text)
{
    tell({inputField, "setSendButtonText", "(Ljava/lang/String;)V"}, text);
}

void ChatServiceGlintbox::setEditTextHintText(const char* text)
{
    tell({inputField, "setEditTextHintText", "(Ljava/lang/String;)V"}, text);
}

void ChatServiceGlintbox::setSendMessageListener(ChatServiceMessageListener* listener)
{
    // Just the pointer is kept, without ownership, so a listener has to be unset before it is
    // destroyed.
    sendMessageListener = listener;
}

// The player

void ChatServiceGlintbox::setCurrentUserId(const std::string& uid)
{
    tell({window, "setCurrentUserId", "(Ljava/lang/String;)V"}, uid);
}

/** A shell without the method hears of another account at the next log-in. */
void ChatServiceGlintbox::initDatabase()
{
    // With chat off the flag survives as well, because the condition ends before the call.
    if (enableNativeChat && JavaBridge::tryRun({"org/tqz/QJ/QJ", "initDatabase", "(Z)V"}, isAccountChanged))
        isAccountChanged = false;
}

void ChatServiceGlintbox::setPlayerInfo()
{
    const PlayerInfo& player = GlobalData::shared()->playerInfo;
    // Below the least points the level is 0 without asking VipUtil; at exactly that number it is
    // asked.
    const int vipLevel =
        player.vipPoints < VipConstants::leastPoints ? 0 : VipUtil::getVipLevel(player.vipPoints);
    // Four ints, three texts and four more ints: a change in this order has to be made in the
    // signature and in the Java method too.
    tell({window, "setPlayerInfo", "(IIIILjava/lang/String;Ljava/lang/String;Ljava/lang/String;IIII)V"},
         player.serverId, serverTime(), player.gmFlag, player.picVer, player.name, player.uid, player.pic,
         vipLevel, player.vipEndTime, player.lastUpdateTime, player.crossFightSrcServerId);
}

void ChatServiceGlintbox::setPlayerAllianceInfo(const std::string& abbr, const std::string& allianceId,
                                                int rank, bool isFirstJoin)
{
    // With chat off a negative rank takes the other branch, where tell() does nothing, so the
    // error is logged only when the call would have counted.
    if (enableNativeChat && rank < 0)
        LOG_INFO("setPlayerAllianceInfo error");
    else
        tell({window, "setPlayerAllianceInfo", "(Ljava/lang/String;Ljava/lang/String;IZ)V"}, abbr, allianceId,
             rank, isFirstJoin);
}

void ChatServiceGlintbox::resetPlayerIsInAlliance()
{
    tell({window, "resetPlayerIsInAlliance", "()V"});
}

void ChatServiceGlintbox::resetPlayerFirstJoinAlliance()
{
    tell({window, "resetPlayerFirstJoinAlliance", "()V"});
}

void ChatServiceGlintbox::onPlayerChanged()
{
    tell({window, "onPlayerChanged", "()V"});
}

void ChatServiceGlintbox::onJoinAnnounceInvitationSuccess()
{
    tell({window, "onJoinAnnounceInvitationSuccess", "()V"});
}

// Settings and translation

void ChatServiceGlintbox::setGameLanguage()
{
    // Also called right before the chat and the forum open, so a language changed in the meantime
    // gets there in time.
    tell({window, "setGameLanguage", "(Ljava/lang/String;)V"},
         LocalController::shared()->getLanguageFileName());
}

void ChatServiceGlintbox::notifyChangeLanguage()
{
    tell({window, "notifyChangeLanguage", "()V"});
}

void ChatServiceGlintbox::setChatHorn()
{
    tell({window, "setChatHorn", "(Z)V"}, ChatController::getInstance()->getIsNoticeOpen());
}

void ChatServiceGlintbox::setIsNewMailListEnable(bool enabled)
{
    tell({window, "setIsNewMailListEnable", "(Z)V"}, enabled);
}

void ChatServiceGlintbox::setMailNewUIEnable(bool enabled)
{
    tell({window, "setMailNewUIEnable", "(Z)V"}, enabled);
}

void ChatServiceGlintbox::setAutoTranlateEnable()
{
    // Sends the mode itself, whereas translates() only tells 2 from the rest.
    tell({window, "setAutoTranlateMode", "(I)V"}, m_autoTranslateWithGoogle);
}

void ChatServiceGlintbox::setDisableLang(const std::string& languages)
{
    tell({window, "setDisableLang", "(Ljava/lang/String;)V"}, languages);
}

void ChatServiceGlintbox::postTranslatedResult(const std::string& json)
{
    // In any other mode than 2 the result is dropped without a log line.
    tellWhen(translates(), {window, "postTranslatedResult", "(Ljava/lang/String;)V"}, json);
}

void ChatServiceGlintbox::postTranslateByLuaStart()
{
    tellWhen(translates(), {window, "postTranslateByLuaStart", "()V"});
}

// Records that wait for the window under an index

void ChatServiceGlintbox::notifyMessageIndex(int index, const std::string& channelId,
                                             const std::string& customName, bool isModerator)
{
    // Written before the checks, so a refused index shows up in the log too.
    LOG_INFO("notifyMessageIndex %d of %s", index, channelId.c_str());
    // Index 0 is valid. As with the alliance rank, the error is logged only while chat is on, and
    // tell() drops the rest.
    if (enableNativeChat && (index < 0 || channelId.empty()))
        LOG_INFO("notifyMessageIndex error");
    else
        tell({window, "notifyMessageIndex", "(ILjava/lang/String;Ljava/lang/String;Z)V"}, index, channelId,
             customName, isModerator);
}

/** Who lists no mails in the window doesn't call it. */
void ChatServiceGlintbox::notifyMailDataIndex(int index, bool isFromSync)
{
    // The switch isn't tested here, so a negative index is logged even with chat off.
    if (index < 0)
        LOG_HERE("notifyMailDataIndex error");
    else
        JavaBridge::tryRun({window, "notifyMailDataIndex", "(IZ)V"}, index, isFromSync);
}

void ChatServiceGlintbox::notifyUserInfo(int index)
{
    tell({window, "notifyUserInfo", "(I)V"}, index);
}

void ChatServiceGlintbox::notifySearchedUserInfo(int index)
{
    tell({window, "notifySearchedUserInfo", "(I)V"}, index);
}

void ChatServiceGlintbox::notifyUserUids(const std::string& uids, const std::string& lastUpdateTimes)
{
    tell({window, "notifyUserUids", "(Ljava/lang/String;Ljava/lang/String;)V"}, uids, lastUpdateTimes);
}

// Channels

std::string ChatServiceGlintbox::getChannelInfo()
{
    return ask({window, "getChannelInfo", "()Ljava/lang/String;"});
}

void ChatServiceGlintbox::postChannelInfo(const std::string& info)
{
    tell({window, "postChannelInfo", "(Ljava/lang/String;)V"}, info);
}

void ChatServiceGlintbox::postChannelNoMoreData(int channel, bool noMore)
{
    tell({window, "postChannelNoMoreData", "(IZ)V"}, channel, noMore);
}

void ChatServiceGlintbox::postNoMoreMessage(int channelType)
{
    tell({window, "postNoMoreMessage", "(I)V"}, channelType);
}

bool ChatServiceGlintbox::isStickMsg(const std::string& msg)
{
    return askIf({window, "isStickMsg", "(Ljava/lang/String;)Z"}, msg);
}

// Mails

std::string ChatServiceGlintbox::getMailLastUpdateTime()
{
    // The Java method has its words in another order. It is looked up by this string, so the two
    // names can't be aligned on one side alone.
    return ask({window, "getLastMailUpdateTime", "()Ljava/lang/String;"});
}

void ChatServiceGlintbox::handleGetNewMailMsg(const std::string& info)
{
    tell({window, "handleGetNewMailMsg", "(Ljava/lang/String;)V"}, info);
}

void ChatServiceGlintbox::setMailInfo(const std::string& fromUid, const std::string& mailUid,
                                      const std::string& fromName, int type)
{
    tell({window, "setMailInfo", "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;I)V"}, fromUid,
         mailUid, fromName, type);
}

void ChatServiceGlintbox::setGlobalMailCount(int saved, int studio, int fight, int mod)
{
    // Checked here and not left to tell(), because bad counts and the outcome are both logged
    // below, and with chat off neither should be.
    if (!enableNativeChat)
        return;
    // One negative count holds back all four: 3, -1, 0, 2 sends nothing.
    if (saved < 0 || studio < 0 || fight < 0 || mod < 0)
    {
        LOG_HERE("ERROR");
        return;
    }
    const bool isSent =
        JavaBridge::tryRun({window, "setGlobalMailCount", "(IIII)V"}, saved, studio, fight, mod);
    // The same numbers as in flySystemUpdateHint: 3 went through, 2 failed.
    LOG_HERE(isSent ? "3" : "2");
}

void ChatServiceGlintbox::postMailUpdate(const std::string& data)
{
    tellWhen(listsMails(), {window, "postMailUpdate", "(Ljava/lang/String;)V"}, data);
}

void ChatServiceGlintbox::setMailSave(const std::string& uid, int type, int saved)
{
    // An empty uid or a negative type ends here in silence, as tellWhen() logs only calls that
    // were tried. Type 0 passes.
    tellWhen(listsMails() && !uid.empty() && type >= 0, {window, "setMailSave", "(Ljava/lang/String;II)V"},
             uid, type, saved);
}

void ChatServiceGlintbox::setMailRewardStatus(const std::string& uid, int type)
{
    tellWhen(listsMails() && !uid.empty() && type >= 0,
             {window, "setMailRewardStatus", "(Ljava/lang/String;I)V"}, uid, type);
}

void ChatServiceGlintbox::postMailDealStatus(const std::string& mailUid)
{
    tellWhen(listsMails(), {window, "postMailDealStatus", "(Ljava/lang/String;)V"}, mailUid);
}

void ChatServiceGlintbox::postMailDeleteStatus(const std::string& mailUid)
{
    tellWhen(listsMails(), {window, "postMailDeleteStatus", "(Ljava/lang/String;)V"}, mailUid);
}

void ChatServiceGlintbox::postMailParseStart()
{
    tellWhen(listsMails(), {window, "postMailParseStart", "()V"});
}

void ChatServiceGlintbox::clearCurMailData()
{
    tell({window, "clearCurMailData", "()V"});
}

bool ChatServiceGlintbox::getHasRequestDataBefore(const std::string& fromUid)
{
    // Without a sender the answer is false and Java isn't asked; the log line appears only while
    // chat is on.
    if (enableNativeChat && fromUid.empty())
        LOG_INFO("fromUid==");
    return !fromUid.empty() && askIf({window, "getHasRequestDataBefore", "(Ljava/lang/String;)Z"}, fromUid);
}

void ChatServiceGlintbox::deleteMail(const std::string& uid, int channelType, int type)
{
    // Both numbers have to be 0 or more, otherwise nothing is sent or logged.
    tellWhen(listsMails() && channelType >= 0 && type >= 0, {window, "deleteMail", "(Ljava/lang/String;II)V"},
             uid, channelType, type);
}

void ChatServiceGlintbox::deleteUserMail(const std::string& fromUid)
{
    // The Java side knows this as removeAllMailByUid. An empty sender doesn't get there, whether
    // chat is on or off.
    if (enableNativeChat && fromUid.empty())
        LOG_HERE("fromUid==null");
    else
        tell({window, "removeAllMailByUid", "(Ljava/lang/String;)V"}, fromUid);
}

// Chat rooms

void ChatServiceGlintbox::setChannelMemberArray(int channelType, const std::string& roomId,
                                                const std::string& memberUids, const std::string& roomName)
{
    // The members travel as one text, not as a Java array; the signature has three strings after
    // the channel type.
    tell({window, "setChannelMemberArray", "(ILjava/lang/String;Ljava/lang/String;Ljava/lang/String;)V"},
         channelType, roomId, memberUids, roomName);
}

void ChatServiceGlintbox::updateChannelMemberArray(int channelType, const std::string& roomId,
                                                   const std::string& uids, bool add)
{
    tell({window, "updateChannelMemberArray", "(ILjava/lang/String;Ljava/lang/String;Z)V"}, channelType,
         roomId, uids, add);
}

void ChatServiceGlintbox::deleteChatRoom(const std::string& roomId)
{
    // An empty id stops here without a log line, as it does in postIsChatRoomMemberFlag.
    if (!roomId.empty())
        tell({window, "deleteChatRoom", "(Ljava/lang/String;)V"}, roomId);
}

void ChatServiceGlintbox::postIsChatRoomMemberFlag(const std::string& roomId, bool isMember)
{
    if (!roomId.empty())
        tell({window, "postIsChatRoomMemberFlag", "(Ljava/lang/String;Z)V"}, roomId, isMember);
}

void ChatServiceGlintbox::setChatRoomFounder(const std::string& roomId, const std::string& founderUid)
{
    tell({window, "setChatRoomFounder", "(Ljava/lang/String;Ljava/lang/String;)V"}, roomId, founderUid);
}

void ChatServiceGlintbox::onCreateChatroomSuccess()
{
    tell({window, "onCreateChatroomSuccess", "()V"});
}

void ChatServiceGlintbox::notifyChatRoomNameChanged(const std::string& name)
{
    // An empty name is not passed on, so this can't be used to clear a room's name.
    if (!name.empty())
        tell({window, "notifyChatRoomNameChanged", "(Ljava/lang/String;)V"}, name);
}

// The shell's statistics

void ChatServiceGlintbox::trackExceptionOnFB(const std::string& type, const std::string& where)
{
    // The Java method takes four texts, of which only the first two carry something. With chat off
    // the report is dropped by tell().
    tell({"org/tqz/brov/ostrum/sns/FBUtil", "appEventException",
          "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;)V"},
         type, where, "", "");
}

void ChatServiceGlintbox::trackUnreadableText(const SourcePlace& place)
{
    // Shortens the path to the file name: function f in a/b/C.cpp at 12 becomes "f(C.cpp:12)".
    // Without a slash strrchr gives null and the path is used whole.
    const char* folderEnd = strrchr(place.file, '/');
    // The report goes out through tell(), which reads no text back, so a report that ask() starts
    // can't lead to another one.
    trackExceptionOnFB("GetStringUTFChars",
                       CCCommonUtils::format("%s(%s:%d)", place.function,
                                             folderEnd ? folderEnd + 1 : place.file, place.line));
}
