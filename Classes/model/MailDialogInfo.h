#pragma once

#include "engine/base/RefObject.h"

#include <string>

class ValueDict;

/** One message of a conversation or of a chat room. */
class MailDialogInfo : public RefObject
{
public:
    enum TipFlag
    {
        noRoom = -1,
        roomMessage = 0,
        roomNotice = 1 // somebody has come or gone, or the like
    };

    static MailDialogInfo* create();
    /** The "createTime" for a message that is made here, as the server would write it. */
    static std::string createTimeOfNow();
    void parse(ValueDict* data);

    std::string uid;    // in a chat room the sender's
    int createTime = 0; // in seconds of the server's clock
    int type = 0;       // a MailType
    std::string fromUid;
    std::string toUid;
    std::string contents;
    std::string pic;
    int picVer = 0;
    bool showTime = true;       // above it, in the conversation
    std::string translationMsg; // empty until one is known
    std::string originalLang;
    std::string sendLocalTime;
    std::string title;
    int seqId = 0;
    int lastUpdateTime = 0;
    int tipFlag = noRoom;
    bool showOriginal = true; // rather than the translation
    std::string fromName;
    int vip = 0;
    int vipEndTime = 0; // in world seconds
    std::string asn;    // the abbreviation of the sender's alliance
    std::string allianceId;
    int status = 0; // 1 read
};
