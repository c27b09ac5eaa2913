/*
 * Unpacks a battle of the alliance's bulletin from its JSON text. parseInfo() reads the common
 * values and hands the two sides to their own readers, each of which runs only if its part is
 * present. Everything is copied into the fields, so nothing points into the parsed tree
 * afterwards.
 */
#include "model/AllianceFightInfo.h"

#include "Ext/CC_ITOA.h"
#include "controller/RewardController.h"
#include "engine/files/JsonItem.h"
#include "model/AllianceInfo.h"

namespace
{
// Loot of 500 and 20 becomes "A:500,B:20", with the names that RewardController has for the types.
std::string describeLoot(const JsonItem* loot)
{
    std::string words;
    const int count = JsonItem::getSize(loot);
    for (int i = 0; i < count; ++i)
    {
        const JsonItem* share = JsonItem::getItem(loot, i);
        const int type = JsonItem::getInt(share, "t", -1);
        const int amount = JsonItem::getInt(share, "v", -1);
        // A missing key reads as -1, so a share without type or amount is dropped, as is an amount
        // of 0.
        if (type == -1 || amount <= 0)
            continue;
        words += RewardController::getInstance()->getNameByType(type, amount) + ":" + CC_CMDITOA(amount);
        if (i + 1 < count)
            words += ",";
    }
    return words.empty() ? "0" : words;
}
} // namespace

AllianceFightInfo* AllianceFightInfo::create()
{
    auto* made = new AllianceFightInfo();
    made->autorelease();
    return made;
}

void AllianceFightInfo::parseInfo(const std::string& json)
{
    // These are set in readAttacker(), which is skipped without an "att", so they must not linger
    // from an earlier battle.
    m_Role = 0;
    m_SelfIsAtt = false;
    m_Reward.clear();
    const JsonRoot battle = JsonItem::parse(json);
    m_Time = JsonItem::getDouble(battle, "time");
    m_Win = JsonItem::getInt(battle, "win");
    m_Type = JsonItem::getInt(battle, "type");
    if (const JsonItem* attacker = JsonItem::getItem(battle, "att"))
        readAttacker(attacker);
    if (const JsonItem* defender = JsonItem::getItem(battle, "def"))
        readDefender(defender);
}

void AllianceFightInfo::readAttacker(const JsonItem* attacker)
{
    m_AttackName = JsonItem::getText(attacker, "name");
    m_AttackAlliance = JsonItem::getText(attacker, "asn");
    m_AttAsn = m_AttackAlliance;
    m_AttackAID = JsonItem::getText(attacker, "aid");
    m_Role = JsonItem::getInt(attacker, "role");
    m_MonsterId = JsonItem::getText(attacker, "monsterId");
    // Needs the id read above. The attacker counts as the player's own side if both belong to the
    // same alliance.
    m_SelfIsAtt = m_AttackAID == AllianceInfo::own().uid;
    m_Reward = describeLoot(JsonItem::getItem(attacker, "res"));
}

void AllianceFightInfo::readDefender(const JsonItem* defender)
{
    m_DefName = JsonItem::getText(defender, "name");
    m_defAlliance = JsonItem::getText(defender, "asn");
    m_DefAsn = m_defAlliance;
    m_DefKill = JsonItem::getInt(defender, "kill");
    // The key differs from the attacker's, whose id comes as "aid".
    m_DefAID = JsonItem::getText(defender, "defAID");
}
