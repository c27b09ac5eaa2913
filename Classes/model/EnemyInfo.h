#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/RefObject.h"
#include "engine/base/ValueDict.h"

#include <map>
#include <string>
#include <vector>

/** A hostile march that is coming. Times are world seconds. */
class EnemyInfo : public RefObject
{
public:
    /** The kinds that the alert treats apart; `type` has the numbers of the marches' methods. */
    enum Kind
    {
        attack = 0,
        rally = 4,
        monsters = 8,
        zombies = 9
    };

    EnemyInfo() = default;
    /** Data without a "name" tell only who comes, and when. */
    explicit EnemyInfo(ValueDict* data);
    void setArrival(double serverMs);

    std::string uuid;
    std::string uid;
    std::string name;
    std::string xyText;
    int xy = 0; // the target's tile
    int type = 0;
    int level = 0;
    double arrivalTime = 0;
    int totalTroops = 0;
    int power = 0;
    int marchTime = 0; // how long it takes
    double zombieTotalPower = 0;
    double createTime = 0;
    int arrivalSeconds = 0; // on the server's clock
    std::string abbr;
    std::string pic;
    std::string teamId;
    std::string allianceId;
    CCSafeObject<ValueDict> rawData;
    std::map<int, int> soldiers;
    std::map<std::string, int> generals;
    std::map<int, int> talent;
    std::map<int, int> science;
    std::vector<int> ability;
    int monsterCount = 0;
    std::string monsterArmyInfo;
    int picVer = 0;
    int attXy = 0; // the attacker's tile
    std::string attXyText;
    int defType = 0; // the `WorldCityType` of the defended tile
    int defXy = 0;
    std::string defXyText;
};
