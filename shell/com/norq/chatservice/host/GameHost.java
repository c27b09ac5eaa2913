package com.norq.chatservice.host;

/**
 * What the window asks of the game, from any thread. What has no answer is done in one of the game's next frames, in
 * the order of the calls: the renderer goes on while the window covers the game.
 */
public final class GameHost
{
    private GameHost()
    {
    }

    // The records that the game has announced under an index, each list once; null when there are none

    public static native Object[] getChatLangArray();
    /** The id is "0" for the chat of kingdom and alliance, else that of a thread or room. */
    public static native Object[] getChatInfoArray(int index, String id);
    public static native Object[] getMailDataArray(int index);
    /** This one can be fetched again. */
    public static native Object[] getUserInfoArray(int index);

    // Chat

    /** To the kingdom for 0, to the alliance for 1. */
    public static native void sendChatMessage(String msg, int type, int sendLocalTime);
    public static native void sendHornMessage(String msg, boolean usePoint, int sendLocalTime);
    /** 0, or what a notice costs in gold. */
    public static native int isHornEnough();
    /** Of gold. */
    public static native boolean isCornEnough(int amount);
    /** Seconds; the player is told, too. */
    public static native int getHornBanedTime();
    /** Of the kingdom for 0, of the alliance for 2. */
    public static native void requestChatMsg(int type);
    public static native void getMsgBySeqId(int minSeq, int maxSeq, int channelType, String channelId);
    public static native void postCurChannel(int channel);
    public static native void shieldPlayer(String uid);
    public static native void unShieldPlayer(String uid, String name);
    public static native void banPlayerByIndex(String uid, int banTimeIndex);
    public static native void unBanPlayer(String uid);
    public static native void joinAnnounceInvitation(String allianceId);
    public static native void searchPlayer(String name);
    public static native void getAllianceMember();
    public static native void callQMApi();
    public static native void onTextChanged(String text);
    public static native void sendMessage(String msg);

    // Coming and going

    public static native void onBackPressed();
    /** What the game does as soon as it is seen again. */
    public static native void setActionAfterResume(String action, String uid, String name, String attachmentId,
                                                   boolean returnToChat);
    /** The window has closed, and had shown a channel of this type. */
    public static native void onResume(int chatType);
    public static native void set2dxViewHeight(int height, int unused);

    // Looking things up

    public static native String getCustomHeadPicUrl(String uid, int picVer);
    /** Where the picture of that address is kept, whether it is there or not. */
    public static native String getCustomHeadPic(String url);
    /** Uids joined by "|". */
    public static native void getMultiUserInfo(String uids);
    public static native String getNameById(String id);
    public static native String getPropById(String id, String key);
    public static native String getPicByType(int rewardType, int value);
    /** "x_y" */
    public static native String getPointByIndex(int index);
    public static native String getLang(String key);
    public static native String getLang1ByKey(String key, String first);
    public static native String getLang2ByKey(String key, String first, String second);
    public static native String getLang3ByKey(String key, String first, String second, String third);
    public static native void translateMsgByLua(String originMsg, String targetLang);
    public static native boolean canTransalteByLua();
    public static native void reportCustomHeadImg(String uid);

    // Mails

    public static native void requestMoreMail(String fromUid, String mailUid, int count);
    public static native void sendMailMsg(String toName, String title, String contents, String allianceUid,
                                          String mailUid, boolean getUnread, int type, String sendLocalTime,
                                          String toUid);
    /** A dictionary that was built with the natives of the network class; it is the game's from here on. */
    public static native void transportMailInfo(long mailData);
    public static native void deleteSingleMail(int tabType, int type, String mailUid, String fromUid);
    /** Both joined by ",". */
    public static native void deleteMutiMail(String mailUids, String types);
    public static native void testMailCommand();
    public static native void readMail(String mailUid, int type);
    public static native void readChatMail(String fromUser, boolean isMod);
    public static native void getUpdateMail(String lastModifyTime);
    public static native void postUnreadMailNum(int unreadNum);
    public static native void changeMailListSwitch(boolean isOn);

    // Rooms; uids are joined by "|"

    public static native void createChatRoom(String memberName, String memberUid, String roomName, String content);
    public static native void selectChatRoomMember(String roomName, String memberName, String memberUid);
    public static native void inviteChatRoomMember(String roomId, String memberName, String memberUid);
    public static native void kickChatRoomMember(String roomId, String memberName, String memberUid);
    public static native void quitChatRoom(String roomId);
    public static native void modifyChatRoomName(String roomId, String roomName);
    public static native void sendChatRoomMsg(String roomId, String msg, String sendLocalTime);
    public static native void getChatRoomMsgRecord(String roomId, int start, int count);
}
