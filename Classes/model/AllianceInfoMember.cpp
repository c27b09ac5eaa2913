/*
 * Fills a row of the member list from a server record and empties it for reuse; parse overwrites
 * what it reads, while reset turns the row into nobody.
 */
#include "model/AllianceInfoMember.h"

#include "engine/base/ValueDict.h"
#include "model/NameAndPortrait.h"

AllianceInfoMember* AllianceInfoMember::create()
{
    auto* made = new AllianceInfoMember();
    made->autorelease();
    return made;
}

std::string AllianceInfoMember::getPortrait(const std::string& pic)
{
    return portraitOrDefault(pic) + "_middle.png";
}

void AllianceInfoMember::parse(const ValueDict* data)
{
    m_Uid = data->getText("uid");
    m_Rank = data->getInt("rank");
    m_Name = data->getText("name");
    m_Head = data->getText("pic");
    // Head must be set first: Pic is the file name made from it.
    m_Pic = getPortrait(m_Head);
    m_Power = data->getLong("power");
    m_Kills = data->getInt("kills");
    m_Online = data->getBool("online");
    m_PointId = data->getInt("pointId");
    m_MainCityLv = data->getInt("mainCityLv");
    m_OffLineTime = static_cast<float>(data->getDouble("offLineTime"));
    m_Lang = data->getText("lang");
    m_Abbr = data->getText("abbr");
}

void AllianceInfoMember::reset()
{
    // Rank -1 lies outside 1 to 5, so the row fits no rank. Abbr and OffLineTime keep their values
    // until parse writes them.
    m_Rank = -1;
    for (std::string* text : {&m_Name, &m_Uid, &m_Pic, &m_Head, &m_AllianceId, &m_Lang})
        text->clear();
    m_Kills = 0;
    m_PointId = 0;
    m_Points = 0;
    m_MainCityLv = 0;
    m_Open = false;
    m_Online = false;
    m_IsManager = false;
}
