package com.norq.chatservice.model;

/** What the window shows of a player. The game fills the fields, and runs no constructor. */
public class UserInfo
{
    public int allianceRank;
    public String allianceId;
    public String asn;
    public String uid;
    public String userName;
    public String headPic;
    public int headPicVer;
    public int mGmod;
    public int lastUpdateTime;
    public int vipLevel;
    public int vipEndTime;
    public int serverId;
    public int crossFightSrcServerId;
}
