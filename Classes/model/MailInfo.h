#pragma once

#include "engine/node/Node.h"

#include <string>

class ValueDict;

/** A mail. What is marked with * comes when it is read. */
class MailInfo : public Node
{
public:
    static MailInfo* create();
    void parse(ValueDict* mail);
    void parseBattleMail(ValueDict* report);
    std::string contents; // *
    std::string uid;
    int createTime = 0;
    std::string rewardId;
    std::string pic;
    int picVer = 0;
    int status = 0; // 1 read
    std::string fromName;
    std::string modLanguage;
    std::string senderName;
    std::string fromUid;
    std::string version;
    int rewardStatus = 0; // 1 taken
    int tabType = 0;      // the folder, 0 to 6
    std::string title;
    bool selectedForDelete = false;
    int type = 0; // 18 monster hunts, 44 cleared fog
    int itemIdFlag = 0;
    int save = 0;
    bool isReadContent = false;
    std::string summary;
    int reply = 0;
    std::string alliance;
    int totalNum = 0;
    int unreadDialogNum = 0;
};
