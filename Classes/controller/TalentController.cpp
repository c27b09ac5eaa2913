/*
 * Keeps the level of each talent and works out how many points are left to spend. The constructor
 * fills the map from the "endowment" table, initController lays the server's levels over it, and
 * makeEndowment derives the points. Spending a point changes only this copy until saveTalentData
 * sends it.
 */
#include "controller/TalentController.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/OnlyOne.h"
#include "Net/command/LordCommands.h"
#include "controller/LocalController.h"
#include "model/GlobalData.h"

static OnlyOne<TalentController> instance;

TalentController::TalentController()
{
    for (ValueDict* row : rowsOf("endowment"))
        m_talents[row->getInt("id")] = TalentInfo(row);
}

TalentController* TalentController::getInstance()
{
    return instance.get([] { return new TalentController; });
}

void TalentController::purgeData()
{
    instance.end();
}

void TalentController::initController(ValueDict* data)
{
    // A talent that the server's list leaves out must not keep its level from before.
    for (auto& [id, talent] : m_talents)
        talent.level = 0;
    for (const ValueDict* entry : data->records("talent"))
        if (TalentInfo* talent = getInfoById(entry->getInt("id")))
            talent->level = entry->getInt("level");
    makeEndowment();
}

void TalentController::makeEndowment()
{
    // Each level costs one point. At player level 10 row 100110 is read; if it grants 12 and the
    // levels add up to 9, 3 stay free.
    m_totalPoints = rowOf(100100 + player().level)->getInt("endowment");
    m_freePoints = m_totalPoints;
    for (const auto& [id, talent] : m_talents)
        m_freePoints -= talent.level;
}

TalentInfo* TalentController::getInfoById(int id)
{
    const auto found = m_talents.find(id);
    return found == m_talents.end() ? nullptr : &found->second;
}

void TalentController::updateTalentLevel(int id)
{
    TalentInfo* talent = getInfoById(id);
    if (!talent || talent->level >= talent->maxLevel || m_freePoints <= 0)
        return;
    ++talent->level;
    --m_freePoints;
    post(talentStatusChange, id);
}

void TalentController::saveTalentData()
{
    std::string levels;
    // Two talents make "7;3|9;1", id before level. Those at level 0 are left out.
    for (const auto& [id, talent] : m_talents)
        if (talent.level > 0)
            levels += (levels.empty() ? "" : "|") + std::to_string(id) + ';' + std::to_string(talent.level);
    (new TalentSaveCommand(levels))->sendAndRelease();
}

void TalentController::reSetTalentData(const std::string& goodsUid)
{
    (new TalentClearCommand(goodsUid))->sendAndRelease();
    for (auto& [id, talent] : m_talents)
    {
        if (talent.level <= 0)
            continue;
        talent.level = 0;
        // These notices go out before the points are counted anew. Only the last one, without an
        // id, finds m_freePoints up to date.
        post(talentStatusChange, id);
    }
    makeEndowment();
    post(talentStatusChange);
}
