#pragma once

#include "engine/base/SourcePlace.h"

#include <string>

class ChatServiceMessageListener;

/**
 * The shell's native chat and mail window. Without `enableNativeChat` nearly every call does nothing; those
 * about single mails ask whether the window lists the mails. A method that the shell lacks is no fault.
 *
 * GL thread only; what the window asks for in turn comes through the natives beside this file.
 */
class ChatServiceGlintbox
{
public:
    static inline bool enableNativeChat = true;
    static inline bool enableNativeMail = false;
    static inline bool isChatShowing = false;
    static inline bool isChatDialogNeedBack = false; // the window returns when the game's popups have closed
    static inline bool isForumShowing = false;
    static inline int m_channelType = -1; // 0 the kingdom's, 1 the alliance's, 2 mails, 3 rooms
    static inline bool m_isNoticItemUsed = false;
    static inline bool m_rememberPosition = false; // it opens where it was left, once
    static inline int m_curPopupWindowNum = 0;     // popups below it when it opened
    static inline bool isAccountChanged = false;
    static inline int m_autoTranslateWithGoogle = 0; // 2: the scripts translate
    static inline std::string uidStr;                // whom the window asked about, joined by "|"
    static inline ChatServiceMessageListener* sendMessageListener = nullptr;

    // How far data have been handed over
    static inline int m_curSendChatIndex = 0;
    static inline int m_curSendMailIndex = 0;
    static inline int m_curAllianceMemberIndex = 0;
    static inline int m_curUserInfoIndex = 0;

    // The window
    static void showChatActivityFrom2dx();
    static void showChannelListFrom2dx(bool flag);
    /** Null for the forum's own first page. */
    static void showForumFrom2dx(const char* url);
    static void exitChatActivityFrom2dx();
    /** The game is on the screen again. */
    static void notifyReturn2dxGame();
    /** The window does not come back when the popups have closed. */
    static void stopReturnToChat();
    // The shell's text input below the game
    static void showChatInputView();
    static void hideChatInputView();
    static void enableChatInputView();
    static void disableChatInputView();
    static std::string getChatInputText();
    static void setSendButtonText(const char* text);
    static void setEditTextHintText(const char* text);
    /** Null when nobody listens any more. */
    static void setSendMessageListener(ChatServiceMessageListener* listener);
    static void postUIShow();
    static void toggleFullScreen(bool full);
    /** It opens on the list of the moderators. */
    static void setContactModState();
    static void flyHint(const std::string& icon, const std::string& title, const std::string& text,
                        float duration, float y, bool useDefault);
    static void flySystemUpdateHint(double remaining, bool isCountdown, bool showAtOnce,
                                    const std::string& text, const std::string& icon);

    // The player
    static void setCurrentUserId(const std::string& uid);
    static void initDatabase();
    static void setPlayerInfo();
    static void setPlayerAllianceInfo(const std::string& abbr, const std::string& allianceId, int rank,
                                      bool isFirstJoin);
    static void resetPlayerIsInAlliance();
    static void resetPlayerFirstJoinAlliance();
    static void onPlayerChanged();
    /** The players that it searched for wait under that number. */
    static void notifySearchedUserInfo(int index);
    /** The players that the window asked for wait under that number. */
    static void notifyUserInfo(int index);
    static void setGameLanguage();
    /** Whether players can buy notices. */
    static void setChatHorn();
    static void notifyChangeLanguage();
    static void setAutoTranlateEnable();
    /** Languages that need no translation, joined by "|". */
    static void setDisableLang(const std::string& languages);
    static void postTranslatedResult(const std::string& json);
    static void postTranslateByLuaStart();
    /** The alliance whose announcement the player answered has taken his application. */
    static void onJoinAnnounceInvitationSuccess();

    // Channels and mails
    static std::string getChannelInfo();
    /** Of the newest mail that the window has; "" for none. */
    static std::string getMailLastUpdateTime();
    /** What the server has in each channel. */
    static void postChannelInfo(const std::string& info);
    static void postChannelNoMoreData(int channel, bool noMore);
    static bool isStickMsg(const std::string& msg);
    static void setGlobalMailCount(int saved, int studio, int fight, int mod);
    static void setIsNewMailListEnable(bool enabled);
    static void setMailNewUIEnable(bool enabled);
    static void postNoMoreMessage(int channelType);
    static void notifyMailDataIndex(int index, bool isFromSync);
    static void postMailUpdate(const std::string& data);
    static void handleGetNewMailMsg(const std::string& info);
    static void setMailSave(const std::string& uid, int type, int saved);
    static void setMailRewardStatus(const std::string& uid, int type);
    /** The invitation or application of that mail has its answer. */
    static void postMailDealStatus(const std::string& mailUid);
    static void postMailDeleteStatus(const std::string& mailUid);
    static void postMailParseStart();
    static void clearCurMailData();
    static bool getHasRequestDataBefore(const std::string& fromUid);
    static void deleteMail(const std::string& uid, int channelType, int type);
    static void deleteUserMail(const std::string& fromUid);
    static void setMailInfo(const std::string& fromUid, const std::string& mailUid,
                            const std::string& fromName, int type);
    static void notifyMessageIndex(int index, const std::string& channelId, const std::string& customName,
                                   bool isModerator);
    static void notifyUserUids(const std::string& uids, const std::string& lastUpdateTimes);

    // Chat rooms
    /** The choice comes to the mail controller as the room that is being composed. */
    static void showMemberSelectorFrom2dx();
    static void setChannelMemberArray(int channelType, const std::string& roomId,
                                      const std::string& memberUids, const std::string& roomName);
    static void updateChannelMemberArray(int channelType, const std::string& roomId, const std::string& uids,
                                         bool add);
    static void deleteChatRoom(const std::string& roomId);
    static void postIsChatRoomMemberFlag(const std::string& roomId, bool isMember);
    static void setChatRoomFounder(const std::string& roomId, const std::string& founderUid);
    static void onCreateChatroomSuccess();
    static void notifyChatRoomNameChanged(const std::string& name);

    /** For the shell's statistics. */
    static void trackExceptionOnFB(const std::string& type, const std::string& where);
    /** A text of the shell's that is none, in the function of that place. */
    static void trackUnreadableText(const SourcePlace& place);
};
