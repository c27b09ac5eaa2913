/*
 * Turns the server's records of monster hunts into reports, and gathers these in one mail. The
 * mail passes its data to `parseList`, which creates and parses a report for each record under
 * "monster". A report first reads both sides of the fight, then derives its rewards and its
 * outcome from them, so these two steps have to stay last.
 */
#include "model/MailMonsterInfo.h"

#include "controller/WorldController.h"
#include "model/ServerTime.h"

namespace
{
// Kinds of rewards
constexpr int experience = 6;
constexpr int captives = 20;

ValueDict* makeReward(int type, long long amount)
{
    ValueDict* reward = ValueDict::create();
    reward->set("type", std::to_string(type));
    reward->set("value", std::to_string(amount));
    return reward;
}
} // namespace

MailMonsterInfo* MailMonsterInfo::create()
{
    auto* report = new MailMonsterInfo();
    report->autorelease();
    return report;
}

void MailMonsterInfo::parse(ValueDict* data)
{
    uid = data->getText("uid");
    // Without "type" the report stays a `MailType::monsterHunt`.
    data->read("type", type);
    createTime = serverTimeIn(data, "createTime");

    const ValueDict* monster = data->dict("def");
    monsterMaxHp = monster->getInt("mmhp");
    monsterHp = monster->getInt("mchp");
    monsterId = monster->getText("id");
    monsterDead = monster->getInt("dead");
    monsterPowerLost = monster->getInt("powerLost");

    const ValueDict* player = data->dict("att");
    exp = player->getInt("exp");
    hurt = player->getInt("hurt");
    survived = player->getInt("survived");
    dead = player->getInt("dead");
    total = player->getInt("total");
    selfPowerLost = player->getInt("powerLost");

    tileIndex = data->getInt("xy");
    tilePoint = WorldController::getPointByIndex(tileIndex);
    firstKill = data->getInt("firstKill") == 1;
    data->read("reportUid", reportUid);
    readRewards(data);

    // The order decides: "stat" counts by its mere presence, and a first kill goes before a plain
    // one. With 0 hit points left, `firstKill` gives `killedFirst`, otherwise `monsterKilled`.
    if (data->has("stat"))
        resultKind = missed;
    else if (firstKill)
        resultKind = killedFirst;
    else
        resultKind = monsterHp < 1 ? monsterKilled : monsterSurvived;
}

void MailMonsterInfo::readRewards(const ValueDict* data)
{
    // A list of its own: the server's goes on to the shell's window, and comes back to be read again.
    rewardList = ValueArray::create();
    if (const ValueArray* found = data->getArray("rateReward"))
        rewardList->addAll(found);
    if (exp > 0)
        rewardList->add(makeReward(experience, exp));
    // All groups become one reward: 3 and 4 captives are added as type "20" with value "7".
    long long captured = 0;
    for (const ValueDict* group : data->records("whiteArray"))
        captured += group->getInt("num");
    if (captured > 0)
        rewardList->add(makeReward(captives, captured));
}

MailMonsterCellInfo* MailMonsterCellInfo::create()
{
    auto* mail = new MailMonsterCellInfo();
    mail->autorelease();
    return mail;
}

void MailMonsterCellInfo::parse(ValueDict* mail)
{
    // Null when the mail brought no hunts; `monsterExp` then stays as it was.
    if (const auto* newest = parseList<MailMonsterInfo>(mail, "monster", monsterList))
        monsterExp = newest->exp;
}
