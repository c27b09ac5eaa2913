/*
 * Copies the state of a siege out of the server's message. Times change only when they are sent,
 * while the plain numbers are overwritten at every parse.
 */
#include "model/AllianceActivityInfo.h"

#include "engine/base/ValueDict.h"
#include "model/ServerTime.h"

void AllianceActivityInfo::parse(ValueDict* info)
{
    if (!info)
        return;
    readWorldTime(info, "activityST", activityST);
    readWorldTime(info, "activityET", activityET);
    readWorldTime(info, "siegeST", siegeST);
    readWorldTime(info, "siegeET", siegeET);
    round = info->getInt("round");
    x = info->getInt("x");
    y = info->getInt("y");
    readWorldTime(info, "nextRoundTime", nextRoundTime);
    monsterId = info->getInt("monsterId");
    count = info->getInt("count");
    userKill = info->getInt("userKill");
    userRank = info->getInt("userRank");
    allKill = info->getInt("allKill");
    allRank = info->getInt("allRank");
    state = info->getInt("state");
    readWorldTime(info, "rewardTime", rewardTime);
    userState = info->getInt("userState");

    if (!m_monsterInfo)
        m_monsterInfo = ValueArray::create();
    // The array is emptied and refilled rather than swapped for the message's own. Without
    // "monsterInfo" it stays empty instead of showing the monsters of an earlier message.
    m_monsterInfo->clear();
    if (const ValueArray* monsters = info->getArray("monsterInfo"))
        m_monsterInfo->addAll(monsters);
}
