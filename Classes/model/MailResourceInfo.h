#pragma once

#include "model/MailListInfo.h"

/** What one march has gathered. */
class MailResourceInfo : public RefObject
{
public:
    static MailResourceInfo* create();
    void parse(ValueDict* data);

    std::string uid;
    int type = MailType::gathering;
    int createTime = 0;
    CCSafeObject<ValueArray> rewardList; // the resources, of "t" and "v"; null without any, as the next
    CCSafeObject<ValueArray> dropList;   // what was found besides
    int pointId = 0;                     // of the field, as the next
    int level = 0;
};

/** The mail that gathers them. */
class MailResourceCellInfo : public MailListInfo
{
public:
    static MailResourceCellInfo* create();
    void parse(ValueDict* mail);
    /** A report without rewards changes nothing. */
    void showFirstRewardOf(const MailResourceInfo& newest);

    CCSafeObject<ValueArray> resourceList = ValueArray::create();

    // What its row tells of the newest report
    bool hasFirstReward = false;
    int firstRewardType = 0;
    int firstRewardValue = 0;
};

/** What one ally has sent. */
class MailResourceHelpInfo : public RefObject
{
public:
    static MailResourceHelpInfo* create();
    void parse(ValueDict* data);

    std::string uid;
    int type = MailType::resourceHelp;
    int createTime = 0;
    std::string fromName;
    std::string pic;
    std::string alliance;
    std::string traderAlliance;
    int pointId = 0;
    int level = 0;
    CCSafeObject<ValueArray> rewardList; // of "t" and "v", without the empty ones; null when none are told
};

/** The mail that gathers them. */
class MailResourceHelpCellInfo : public MailListInfo
{
public:
    static MailResourceHelpCellInfo* create();
    void parse(ValueDict* mail);

    CCSafeObject<ValueArray> helpList; // null before `parse`
};
