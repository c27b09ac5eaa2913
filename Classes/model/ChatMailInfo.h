#pragma once

#include "engine/base/RefObject.h"
#include "model/MailType.h"

#include <string>

class ChatInfo;
class MailDialogInfo;
class MailInfo;

/** One message as the shell's chat and mail window takes it. It keeps nothing of what it was made from. */
class ChatMailInfo : public RefObject
{
public:
    /** Of the messages of mails; those of the chat keep their own. */
    enum Post
    {
        ordinary = 0,
        roomNotice = 100,
        moderatorMessage = 200
    };

    static ChatMailInfo* create(const ChatInfo& info, bool isNew);
    static ChatMailInfo* create(MailInfo* mail, MailDialogInfo* dialog, bool isNew, int channelType);

    std::string mailId; // of a conversation's message
    bool isNewMsg = true;
    int channelType = WindowChannel::none;
    std::string channelId; // the partner's uid, or the room's id
    std::string mailFromName;
    int post = -1;
    std::string msg;
    std::string translateMsg;
    std::string originalLang;
    int createTime = 0;
    std::string timeText;
    std::string sendLocalTime;
    int sequenceId = 0;
    int lastUpdateTime = 0;

    // The sender
    bool isSelfMsg = false;
    std::string uid;
    std::string name;
    std::string asn; // the alliance's abbreviation
    std::string vip; // as it is shown; empty for none
    int gmod = 0;
    std::string headPic;
    int headPicVer = 0;
    std::string customHeadPicUrl;
    std::string customHeadPic; // where its file is kept
    bool customHeadPicExists = false;

    // What is attached; `post` tells which of them
    std::string allianceId;
    std::string reportUid;
    std::string detectReportUid;
    int equipId = 0;
    int itemId = -1;

private:
    ChatMailInfo(const ChatInfo& info, bool isNew);
    ChatMailInfo(const MailInfo& mail, const MailDialogInfo& dialog, bool isNew, int channel);

    void nameEquipment();
    void presentPlayer(const MailInfo& mail);
    void presentRoomMember(const MailInfo& room, const MailDialogInfo& dialog);
    void presentPartner(const MailInfo& mail, const MailDialogInfo& dialog);
    void findCustomPortrait();
};
