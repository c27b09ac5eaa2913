#pragma once

#include "model/WorldTypes.h"

#include <map>
#include <string>
#include <vector>

class ValueDict;

/** One kind of soldiers of one who takes part in a march. */
class MarchSoldierDetail
{
public:
    std::string armyId;
    int count = 0;
    std::string name; // of their owner
    bool leader = false;
    std::string monsterId;
};

class MarchGeneralDetail
{
public:
    std::string genId;
    int level = 0;
};

/** What the server tells of one march when it is asked. */
class MarchDetailInfo
{
public:
    static constexpr int leaderGroup = 1;

    /** A value that the data lack stays as it was; the soldiers are always read anew. */
    void setInfo(const ValueDict* params);

    std::string m_uid; // of its owner
    std::string m_uuid;
    int m_targetPointIndex = 0;
    MarchState m_marchState = MarchState::outbound;
    WorldCityType m_targetType = WorldCityType::empty;
    MarchMethodType m_marchType = MarchMethodType::ordinary;
    int m_totalTroops = 0;
    double m_startStamp = 0; // in milliseconds
    double m_endStamp = 0;
    int m_actionMax = 0;
    std::string m_name;
    /** The leader's group, then one number for each member, with or without soldiers, then the owner's. */
    std::map<int, std::vector<MarchSoldierDetail>> m_soldiers;
    std::vector<MarchGeneralDetail> m_generals;

private:
    void readSoldiers(const ValueDict* params);
    void readMember(const ValueDict* member, int group);
};
