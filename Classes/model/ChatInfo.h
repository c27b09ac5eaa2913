#pragma once

#include <deque>
#include <string>

class ValueDict;

/** One message of the kingdom's chat, the alliance's chat or its comment board. */
class ChatInfo
{
public:
    enum Type
    {
        kingdomChat = 0,
        allianceChat = 2,
        commentBoard = 3
    };
    /** What a message is. Others than a player's own words have a look of their own. */
    enum Post
    {
        ownWords = 0,
        allianceShare = 3,
        battleReportShare = 4,
        scoutReportShare = 5,
        notice = 6, // paid for, and shown to the whole kingdom
        equipmentShare = 7,
        rallyCall = 8
    };

    ChatInfo() = default;
    explicit ChatInfo(ValueDict* data);
    void setTranslation(const std::string& text);

    /** Copies have the same: it finds a message whose place in the list has changed. */
    int id = ++s_lastId;
    int type = kingdomChat;
    int chatType = 0; // the same; a row shows the alliance's flag by it
    int post = 0;
    std::string msg;
    std::string translationMsg;
    std::string originalLang;
    int time = 0; // in seconds of the server's clock
    std::string sendLocalTime;
    int seqId = 0; // in its channel; 0 is no message
    int lastUpdateTime = 0;
    bool leaveFlag = false;

    // The sender
    std::string senderUid;
    std::string senderName;
    std::string senderPic;
    int senderPicVer = 0;
    std::string senderAllianceId;
    std::string asn; // the alliance's abbreviation
    int vip = 0;
    int gmFlag = 0;
    std::string officer;
    int banTime = 0; // in world seconds
    std::string banGmName;

    // What is attached
    std::string allianceId;
    int itemId = 0;
    std::string reportUid;
    std::string reportLang; // the text id that announces the battle
    std::string reportAtt;
    std::string reportDef;
    std::string reportAttAbbr;
    std::string reportDefAbbr;
    std::string detectReportUid;
    int equipId = 0;

    // What its row remembers
    bool isNew = true;
    bool showTextReady = false;
    std::string showText;
    bool isShowOriginal = false; // although there is a translation
    // Heights of the two texts in a row; 0 before they were measured
    float textHeight = 0;
    float translationHeight = 0;

private:
    static inline int s_lastId = 0;

    void readAttachment(const ValueDict* data);
};

/** A channel's messages, the newest last. Each stays at its place in memory while others join at the ends. */
using ChatInfos = std::deque<ChatInfo>;
