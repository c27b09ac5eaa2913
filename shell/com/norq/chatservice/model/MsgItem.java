package com.norq.chatservice.model;

/** A message of a channel, of a player's thread or of a room. The game fills the fields, and runs no constructor. */
public class MsgItem
{
    public boolean isNewMsg;
    public boolean isSelfMsg;
    public int channelType;
    public int sequenceId;
    public int lastUpdateTime;
    public int post;
    public int gmod;
    public int headPicVer;
    public String vip;
    public int createTime;
    public String mailId;
    public String uid;
    public String name;
    public String asn;
    public String attachmentId;
    public String msg;
    public String translateMsg;
    public String headPic;
    public String originalLang;
    public int sendLocalTime;
}
