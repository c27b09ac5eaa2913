/*
 * Reads what marches have gathered and what allies have sent, each kind with a mail that lists its
 * reports. Both mails look under "collect" through `parseList`, so the class of the mail decides
 * how the records are read. The gathering mail also copies a reward of the newest report for its
 * row.
 */
#include "model/MailResourceInfo.h"

#include "model/ServerTime.h"

// Gathering

MailResourceInfo* MailResourceInfo::create()
{
    auto* report = new MailResourceInfo();
    report->autorelease();
    return report;
}

void MailResourceInfo::parse(ValueDict* data)
{
    uid = data->getText("uid");
    level = data->getInt("level");
    pointId = data->getInt("pointId");
    createTime = serverTimeIn(data, "createTime");
    rewardList = data->getArray("reward");
    dropList = data->getArray("drop");
}

MailResourceCellInfo* MailResourceCellInfo::create()
{
    auto* mail = new MailResourceCellInfo();
    mail->autorelease();
    return mail;
}

void MailResourceCellInfo::parse(ValueDict* mail)
{
    if (const auto* newest = parseList<MailResourceInfo>(mail, "collect", resourceList))
    {
        // Has to come first: `showFirstRewardOf` returns early for a report without rewards, and
        // the row would go on showing the reward of an older one.
        hasFirstReward = false;
        showFirstRewardOf(*newest);
    }
}

void MailResourceCellInfo::showFirstRewardOf(const MailResourceInfo& newest)
{
    const auto rewards = recordsOf(newest.rewardList);
    if (rewards.empty())
        return;
    hasFirstReward = true;
    // With rewards of 500 and 300, in this order, the row gets the type and the value of the 500.
    firstRewardType = rewards.front()->getInt("t");
    firstRewardValue = rewards.front()->getInt("v");
}

// Help from allies

MailResourceHelpInfo* MailResourceHelpInfo::create()
{
    auto* report = new MailResourceHelpInfo();
    report->autorelease();
    return report;
}

void MailResourceHelpInfo::parse(ValueDict* data)
{
    uid = data->getText("uid");
    fromName = data->getText("fromName");
    pic = data->getText("pic");
    alliance = data->getText("alliance");
    traderAlliance = data->getText("traderAlliance");
    level = data->getInt("level");
    pointId = data->getInt("pointId");
    createTime = serverTimeIn(data, "createTime");
    if (!data->has("reward"))
        return;
    // Amounts of 0 and 200 leave one entry. If all are 0, the list is empty but not null.
    rewardList = ValueArray::create();
    for (ValueDict* reward : data->records("reward"))
        if (reward->getInt("v") > 0)
            rewardList->add(reward);
}

MailResourceHelpCellInfo* MailResourceHelpCellInfo::create()
{
    auto* mail = new MailResourceHelpCellInfo();
    mail->autorelease();
    return mail;
}

void MailResourceHelpCellInfo::parse(ValueDict* mail)
{
    parseList<MailResourceHelpInfo>(mail, "collect", helpList);
}
