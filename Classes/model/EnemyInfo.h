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
    EnemyInfo();
    explicit EnemyInfo(ValueDict* data);
    std::string uuid;
    std::string uid;
    std::string name;
    std::string xyText;
    int xy = 0;
    int type = 0; // 9 are zombies
    int level = 0;
    double arrivalTime = 0;
    int totalTroops = 0;
    int power = 0;
    int marchTime = 0;
    double zombieTotalPower = 0;
    double createTime = 0;
    int arrivalSeconds = 0;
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
    int attXy = 0;
    std::string attXyText;
    int defType = 0;
    int defXy = 0;
    std::string defXyText;
};
