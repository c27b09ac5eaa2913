#include "model/AllianceInfoMember.h"

void AllianceInfoMember::reset()
{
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
