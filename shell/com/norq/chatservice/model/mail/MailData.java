package com.norq.chatservice.model.mail;

/** A mail of the system's, as the server gave it. The game fills the fields, and runs no constructor. */
public class MailData
{
    public int type;
    public int createTime;
    public int status;
    public int reply;
    public int rewardStatus;
    public int itemIdFlag;
    public int save;
    public String uid;
    public String title;
    public String contents;
    public String fromName;
    public String fromUid;
    public String rewardId;
}
