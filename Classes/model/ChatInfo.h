#pragma once

#include <string>

class ValueDict;

/** One chat message. */
class ChatInfo
{
public:
    ChatInfo();
    explicit ChatInfo(ValueDict* data);
    std::string uid; // of the sender, as the next ones
    int type = 0;    // 0 the kingdom's channel, 2 the alliance's
    std::string name;
    std::string msg;
    int time = 0;
    std::string headPic;
    bool isNewMsg = true;
    std::string asn; // the alliance's abbreviation
    int vip = 0;
    std::string translationMsg;
    std::string originalLang;
    int post = 0;
    int gmFlag = 0;
    int banTime = 0;
    std::string banGmName;
    bool isTimeCached = false;
    std::string timeText;
    bool isShowOriginal = false;
    std::string officer;
    std::string allianceId;
    std::string senderAllianceId;
    int commentType = 0;
    int itemId = 0;
    int headPicVer = 0;
    std::string sendLocalTime;
    int seqId = 0; // 0 is no message
    int lastUpdateTime = 0;
    bool isLeaveMsg = false;
    std::string reportAtt;
    std::string reportDef;
    std::string reportLang;
    std::string reportUid;
    std::string reportAttAbbr;
    std::string reportDefAbbr;
    std::string detectReportUid;
    int equipId = 0;
};
