#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"
#include "model/Property.h"

#include <string>

class ValueDict;

/** A rally, a single march or monsters that concern the alliance. Times in world seconds. */
class AllianceTeamInfo : public RefObject
{
public:
    enum Battle
    {
        ourMarch = 0,
        theirMarch = 1,
        ourRally = 2,
        theirRally = 3
    };

    static AllianceTeamInfo* create();
    void parseInfo(ValueDict* team);
    void parseOnePersonInfo(ValueDict*) {}
    std::string getAttAlliancePic() const;
    std::string getTargetAlliancePic() const;

    // Who attacks. An "A" stands for his alliance, an id for a tile.
    PROPERTY(std::string, AttackUid);
    PROPERTY(std::string, AttackName);
    PROPERTY(std::string, AttackPic);
    PROPERTY(int, AttackPicVer);
    PROPERTY(int, AttackId);
    PROPERTY(std::string, AttackAName);
    PROPERTY(std::string, AttackAAbb);
    PROPERTY(std::string, AttackAIcon);
    PROPERTY(int, MonsterCount);

    // Who is attacked
    PROPERTY(std::string, TargetUid);
    PROPERTY(std::string, TargetName);
    PROPERTY(std::string, TargetPic);
    PROPERTY(int, TargetPicVer);
    PROPERTY(int, TargetId);
    PROPERTY(int, TargetType);
    PROPERTY(int, TargetCityLevel);
    PROPERTY(std::string, TargetAName);
    PROPERTY(std::string, TargetAAbbr);
    PROPERTY(std::string, TargetAIcon);

    // The march
    PROPERTY(int, Type);
    PROPERTY(std::string, TeamId); // empty for a single march
    PROPERTY(int, MySide);         // 1: the player's alliance attacks
    PROPERTY(int, BattleType);
    PROPERTY(std::string, marchId);
    PROPERTY(int, marchType);
    PROPERTY(double, CreateTime);
    PROPERTY(double, WaitTime);
    PROPERTY(double, MarchTime);

    // The troops of both sides, each a YuanJunInfo
    PROPERTY(CCSafeObject<ValueArray>, Member);
    PROPERTY(int, CurrSoldiers);
    PROPERTY(int, MaxSoldiers);
    PROPERTY(CCSafeObject<ValueArray>, Reinforce);
    PROPERTY(int, ReinfoceCount);
    PROPERTY(int, reinforceMax);

    // When the target is a building of an alliance
    PROPERTY(std::string, TerritoryFlag); // empty when it is none
    PROPERTY(std::string, TerritoryType);
    PROPERTY(std::string, TerritoryName);
    PROPERTY(std::string, TerritoryPic);
    PROPERTY(int, TerritoryStat);
    PROPERTY(std::string, TerritoryAlAbbr);
    PROPERTY(double, TerritoryCrashTime); // in the server's seconds
    PROPERTY(int, TerritoryLevel);

private:
    void readSides(const ValueDict* team);
    void readMarch(const ValueDict* team);
    void readTerritory(const ValueDict* team);
    void readBuilding(const ValueDict* building);
    void readTroops(const ValueDict* team);
};
