package com.norq.chatservice.controller;

import com.norq.chatservice.host.ChatWindow;
import org.glintbox.lib.ShellLog;

/** What the game tells the chat and mail window. None of it may wait for the window's thread. */
public final class ServiceInterface
{
    private ServiceInterface()
    {
    }

    // Records that wait for the window

    public static void notifyMessageIndex(int index, String channelId, String customName, boolean isModerator)
    {
        ShellLog.add("notifyMessageIndex", index, channelId, customName, isModerator);
        ChatWindow.announceMessages(index, channelId);
    }

    public static void notifyMailDataIndex(int index, boolean isFromSync)
    {
        ShellLog.add("notifyMailDataIndex", index, isFromSync);
        ChatWindow.announceMails(index);
    }

    public static void notifyUserInfo(int index)
    {
        ShellLog.add("notifyUserInfo", index);
        ChatWindow.announceUsers(index);
    }

    public static void notifySearchedUserInfo(int index)
    {
        ShellLog.add("notifySearchedUserInfo", index);
        ChatWindow.announceUsers(index);
    }

    // Questions

    /** Of each channel its id and the last message held: nothing outlasts this window. */
    public static String getChannelInfo()
    {
        return System.getProperty("shell.chatChannels", "");
    }

    public static String getLastMailUpdateTime()
    {
        return "";
    }

    public static boolean getHasRequestDataBefore(String fromUid)
    {
        return false;
    }

    /** Whether the message is a picture, which the game can't show. */
    public static boolean isStickMsg(String msg)
    {
        return msg.startsWith("[sticker:");
    }

    // What is on the screen

    public static void showChatActivityFrom2dx(int charMax, int channelType, int interval, boolean rememberPosition,
                                               boolean customPictures, boolean noticeItemUsed)
    {
        ShellLog.add("showChatActivityFrom2dx", charMax, channelType, interval, rememberPosition, customPictures,
                     noticeItemUsed);
    }

    public static void showChannelListFrom2dx(boolean flag)
    {
        ShellLog.add("showChannelListFrom2dx", flag);
    }

    public static void showForumFrom2dx(String url)
    {
        ShellLog.add("showForumFrom2dx", url);
    }

    public static void showMemberSelectorFrom2dx()
    {
        ShellLog.add("showMemberSelectorFrom2dx");
        ChatWindow.selectMember();
    }

    public static void exitChatActivityFrom2dx()
    {
        ShellLog.add("exitChatActivityFrom2dx");
    }

    public static void onReturn2dxGame()
    {
        ShellLog.add("onReturn2dxGame");
    }

    public static void toggleFullScreen(boolean full)
    {
        ShellLog.add("toggleFullScreen", full);
    }

    public static void setContactModState()
    {
        ShellLog.add("setContactModState");
    }

    public static void postUIShow()
    {
        ShellLog.add("postUIShow");
    }

    public static void flyHint(String icon, String title, String text, float time, float y, boolean useDefault)
    {
        ShellLog.add("flyHint", icon, title, text, time, y, useDefault);
    }

    public static void flySystemUpdateHint(double seconds, boolean isCountdown, boolean showAtOnce, String text,
                                           String icon)
    {
        ShellLog.add("flySystemUpdateHint", seconds, isCountdown, showAtOnce, text, icon);
    }

    // Settings, and who plays

    public static void setChatHorn(boolean open)
    {
        ShellLog.add("setChatHorn", open);
    }

    public static void setGameLanguage(String code)
    {
        ShellLog.add("setGameLanguage", code);
    }

    public static void notifyChangeLanguage()
    {
        ShellLog.add("notifyChangeLanguage");
    }

    public static void setAutoTranlateMode(int mode)
    {
        ShellLog.add("setAutoTranlateMode", mode);
    }

    public static void setDisableLang(String languages)
    {
        ShellLog.add("setDisableLang", languages);
    }

    public static void setIsNewMailListEnable(boolean enabled)
    {
        ShellLog.add("setIsNewMailListEnable", enabled);
    }

    public static void setMailNewUIEnable(boolean enabled)
    {
        ShellLog.add("setMailNewUIEnable", enabled);
    }

    public static void setCurrentUserId(String uid)
    {
        ShellLog.add("setCurrentUserId", uid);
    }

    public static void setPlayerInfo(int serverId, int worldTime, int gmFlag, int picVer, String name, String uid,
                                     String pic, int vipLevel, int vipEndTime, int lastUpdateTime,
                                     int crossFightSrcServerId)
    {
        ShellLog.add("setPlayerInfo", serverId, worldTime, gmFlag, picVer, name, uid, pic, vipLevel, vipEndTime,
                     lastUpdateTime, crossFightSrcServerId);
    }

    public static void setPlayerAllianceInfo(String abbr, String allianceId, int rank, boolean isFirstJoin)
    {
        ShellLog.add("setPlayerAllianceInfo", abbr, allianceId, rank, isFirstJoin);
    }

    public static void resetPlayerIsInAlliance()
    {
        ShellLog.add("resetPlayerIsInAlliance");
    }

    public static void resetPlayerFirstJoinAlliance()
    {
        ShellLog.add("resetPlayerFirstJoinAlliance");
    }

    public static void onPlayerChanged()
    {
        ShellLog.add("onPlayerChanged");
    }

    public static void onJoinAnnounceInvitationSuccess()
    {
        ShellLog.add("onJoinAnnounceInvitationSuccess");
    }

    // Channels and rooms

    public static void postChannelInfo(String info)
    {
        ShellLog.add("postChannelInfo", info);
    }

    public static void postChannelNoMoreData(int channelType, boolean noMore)
    {
        ShellLog.add("postChannelNoMoreData", channelType, noMore);
    }

    public static void postNoMoreMessage(int channelType)
    {
        ShellLog.add("postNoMoreMessage", channelType);
    }

    public static void setChannelMemberArray(int channelType, String roomId, String memberUids, String roomName)
    {
        ShellLog.add("setChannelMemberArray", channelType, roomId, memberUids, roomName);
    }

    public static void updateChannelMemberArray(int channelType, String roomId, String uids, boolean add)
    {
        ShellLog.add("updateChannelMemberArray", channelType, roomId, uids, add);
    }

    public static void setChatRoomFounder(String roomId, String founderUid)
    {
        ShellLog.add("setChatRoomFounder", roomId, founderUid);
    }

    public static void postIsChatRoomMemberFlag(String roomId, boolean isMember)
    {
        ShellLog.add("postIsChatRoomMemberFlag", roomId, isMember);
    }

    public static void onCreateChatroomSuccess()
    {
        ShellLog.add("onCreateChatroomSuccess");
    }

    public static void notifyChatRoomNameChanged(String name)
    {
        ShellLog.add("notifyChatRoomNameChanged", name);
    }

    public static void deleteChatRoom(String roomId)
    {
        ShellLog.add("deleteChatRoom", roomId);
    }

    public static void notifyUserUids(String uids, String lastUpdateTimes)
    {
        ShellLog.add("notifyUserUids", uids, lastUpdateTimes);
    }

    // Mails

    public static void handleGetNewMailMsg(String info)
    {
        ShellLog.add("handleGetNewMailMsg", info);
    }

    public static void setMailInfo(String fromUid, String mailUid, String fromName, int type)
    {
        ShellLog.add("setMailInfo", fromUid, mailUid, fromName, type);
    }

    public static void removeAllMailByUid(String fromUid)
    {
        ShellLog.add("removeAllMailByUid", fromUid);
    }

    public static void deleteMail(String uid, int channelType, int type)
    {
        ShellLog.add("deleteMail", uid, channelType, type);
    }

    public static void setMailRewardStatus(String uid, int type)
    {
        ShellLog.add("setMailRewardStatus", uid, type);
    }

    public static void setMailSave(String uid, int type, int saved)
    {
        ShellLog.add("setMailSave", uid, type, saved);
    }

    public static void setGlobalMailCount(int saved, int studio, int fight, int mod)
    {
        ShellLog.add("setGlobalMailCount", saved, studio, fight, mod);
    }

    public static void postMailUpdate(String data)
    {
        ShellLog.add("postMailUpdate", data);
    }

    public static void postMailDealStatus(String mailUid)
    {
        ShellLog.add("postMailDealStatus", mailUid);
    }

    public static void postMailDeleteStatus(String mailUid)
    {
        ShellLog.add("postMailDeleteStatus", mailUid);
    }

    public static void postMailParseStart()
    {
        ShellLog.add("postMailParseStart");
    }

    public static void clearCurMailData()
    {
        ShellLog.add("clearCurMailData");
    }

    // Translation

    public static void postTranslatedResult(String json)
    {
        ShellLog.add("postTranslatedResult", json);
    }

    public static void postTranslateByLuaStart()
    {
        ShellLog.add("postTranslateByLuaStart");
    }
}
