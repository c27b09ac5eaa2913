/*
 * Turns a server record of one player's troops into a reference-counted object, which then answers
 * for his portrait file and his main kind of soldiers.
 */
#include "model/YuanJunInfo.h"

#include "model/Clamped.h"
#include "model/NameAndPortrait.h"
#include "model/ServerTime.h"

namespace
{
ValueArray* arrayOrEmpty(const ValueDict* data, const char* key)
{
    ValueArray* array = data->getArray(key);
    return array ? array : ValueArray::create();
}
} // namespace

// The autorelease pool holds the object at first: whoever keeps it must retain it.
YuanJunInfo* YuanJunInfo::create()
{
    auto* made = new YuanJunInfo();
    made->autorelease();
    return made;
}

// The data must not be null; rank, kills and points are left as they were.
void YuanJunInfo::parseInfo(ValueDict* data)
{
    m_IsLeader = false;
    m_CanUse = true;
    data->read("uid", m_Uid);
    data->read("uuid", m_Uuid);
    m_AllianceId = data->getText("allianceId");
    data->read("name", m_Name);
    m_Pic = portraitOrDefault(data->getText("pic", m_Pic));
    m_picVer = data->getInt("picVer");
    readClamped(data, "power", m_Power);
    data->read("totalTroops", m_Num);
    m_ArrivalTime = worldTimeIn(data, "arrivalTime");
    m_StartTime = worldTimeIn(data, "startTime");
    data->read("state", m_State);
    m_Soldiers = arrayOrEmpty(data, "soldiers");
    m_Generals = arrayOrEmpty(data, "generals");
    m_Open = false;
    m_Index = 0;
}

std::string YuanJunInfo::getTeamPic() const
{
    return portraitOrDefault(m_Pic) + "_team.png";
}

std::string YuanJunInfo::getMainSoldier() const
{
    std::string id;
    int most = 0;
    // An empty list or counts of 0 give an empty id; 50, 80 and 80 give the second.
    for (const ValueDict* soldiers : recordsOf(m_Soldiers))
        if (const int count = soldiers->getInt("count"); count > most)
        {
            most = count;
            id = soldiers->getText("armyId");
        }
    return id;
}
