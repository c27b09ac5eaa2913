/*
 * Turns a server record of a march or rally into one object: both sides, the times, the building
 * attacked and the troops. When an object is parsed again, fields filled through read keep their
 * value if the key is missing, while those assigned from a getter are replaced. The order in
 * parseInfo matters, since the troops are compared with the attacker's uid from readSides.
 */
#include "model/AllianceTeamInfo.h"

#include "model/AllianceInfo.h"
#include "model/AllianceTerritoryInfo.h"
#include "model/ServerTime.h"
#include "model/YuanJunInfo.h"

namespace
{
// Makes a new list at each call, so troops of an earlier parse are not carried over.
ValueArray* parseTroops(const ValueArray* entries)
{
    ValueArray* all = ValueArray::create();
    for (ValueDict* entry : recordsOf(entries))
    {
        YuanJunInfo* troops = YuanJunInfo::create();
        troops->parseInfo(entry);
        all->add(troops);
    }
    return all;
}
} // namespace

AllianceTeamInfo* AllianceTeamInfo::create()
{
    auto* made = new AllianceTeamInfo();
    made->autorelease();
    return made;
}

std::string AllianceTeamInfo::getAttAlliancePic() const
{
    return AllianceInfo::getFlagPicture(m_AttackAIcon);
}

std::string AllianceTeamInfo::getTargetAlliancePic() const
{
    return AllianceInfo::getFlagPicture(m_TargetAIcon);
}

void AllianceTeamInfo::parseInfo(ValueDict* team)
{
    readSides(team);
    readMarch(team);
    readTerritory(team);
    readTroops(team);
}

void AllianceTeamInfo::readSides(const ValueDict* team)
{
    team->read("attackUid", m_AttackUid);
    team->read("attackName", m_AttackName);
    team->read("attackPic", m_AttackPic);
    m_AttackPicVer = team->getInt("attackPicVer");
    team->read("attackId", m_AttackId);
    team->read("attackAName", m_AttackAName);
    team->read("attackAAbbr", m_AttackAAbb);
    team->read("attackAIcon", m_AttackAIcon);

    team->read("targetUid", m_TargetUid);
    team->read("targetName", m_TargetName);
    team->read("targetPic", m_TargetPic);
    m_TargetPicVer = team->getInt("targetPicVer");
    team->read("targetId", m_TargetId);
    team->read("targetType", m_TargetType);
    m_TargetCityLevel = team->getInt("targetCityLevel", 1);
    team->read("targetAName", m_TargetAName);
    team->read("targetAAbbr", m_TargetAAbbr);
    team->read("targetAIcon", m_TargetAIcon);
}

void AllianceTeamInfo::readMarch(const ValueDict* team)
{
    team->read("type", m_Type);
    m_TeamId = team->getText("teamId");
    team->read("mySide", m_MySide);
    team->read("uuid", m_marchId);
    team->read("mType", m_marchType);
    readWorldTime(team, "createTime", m_CreateTime);
    readWorldTime(team, "waitTime", m_WaitTime);
    readWorldTime(team, "marchTime", m_MarchTime);

    // monsterCount outranks team and side: 1 gives theirMarch, 3 gives theirRally. Otherwise a
    // team id makes it a rally, and mySide, read above, tells whose.
    m_MonsterCount = team->getInt("monsterCount");
    if (team->has("monsterCount"))
        m_BattleType = m_MonsterCount > 1 ? theirRally : theirMarch;
    else if (m_TeamId.empty())
        m_BattleType = m_MySide == 1 ? ourMarch : theirMarch;
    else
        m_BattleType = m_MySide == 1 ? ourRally : theirRally;
}

void AllianceTeamInfo::readTerritory(const ValueDict* team)
{
    m_TerritoryFlag = team->getText("territoryFight");
    // Three cases: without territoryFight everything about the building is wiped; with it and a
    // territory the building is read; with the flag alone the earlier building stays.
    if (!team->has("territoryFight"))
    {
        m_TerritoryType.clear();
        m_TerritoryName.clear();
        // An empty record sets the defaults, such as stat -1 and level 1. With the type already
        // cleared no branch picks a name, so the name stays empty.
        readBuilding(ValueDict::create());
    }
    else if (team->has("territory"))
    {
        team->read("building", m_TerritoryType);
        readBuilding(team->dict("territory"));
    }
}

void AllianceTeamInfo::readBuilding(const ValueDict* building)
{
    // A given name goes first, then a number, then the type; a tower without a count is called
    // number 1. When nothing fits, the earlier name remains.
    if (building->has("name"))
        m_TerritoryName = building->getText("name");
    else if (building->has("count") || m_TerritoryType == "tower")
        m_TerritoryName = AllianceTerritoryInfo::getFortressName(building->getInt("count", 1));
    else if (m_TerritoryType == "flag")
        m_TerritoryName = AllianceTerritoryInfo::getBannerName();
    m_TerritoryPic = building->getText("pic");
    m_TerritoryStat = building->getInt("stat", -1);
    m_TerritoryAlAbbr = building->getText("allianceAbbr");
    // Milliseconds to seconds, with the fraction kept: 1500 becomes 1.5.
    m_TerritoryCrashTime = building->getDouble("updateTime") / 1000;
    m_TerritoryLevel = building->getInt("level", 1);
}

void AllianceTeamInfo::readTroops(const ValueDict* team)
{
    team->read("currSoldiers", m_CurrSoldiers);
    team->read("maxSoldiers", m_MaxSoldiers);
    m_Member = parseTroops(team->getArray("member"));
    for (RefObject* entry : *m_Member)
    {
        auto* member = static_cast<YuanJunInfo*>(entry);
        member->setIsLeader(member->getUid() == m_AttackUid);
        // All members get the same difference: 50000 at most and 30000 present give 20000.
        member->setTeamSoldier(m_MaxSoldiers - m_CurrSoldiers);
    }
    m_ReinfoceCount = team->getInt("reinfoceCount");
    m_reinforceMax = team->getInt("reinforceMax");
    m_Reinforce = parseTroops(team->getArray("reinforce"));
}
