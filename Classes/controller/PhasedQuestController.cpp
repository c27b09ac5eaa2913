/*
 * Works out which building quest of a chain is current as the castle grows. The rows of
 * `phased_quest` become phases in a map that owns them, and the current phase is a bare pointer
 * into that map. Loading and every later update renew the phase states, then follow the `next` ids
 * from the first phase to one that is not done. `stageUpdate` is posted when the current phase or
 * its state has changed.
 */
#include "controller/PhasedQuestController.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/OnlyOne.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "engine/base/ValueDict.h"

#include <utility>

static constexpr const char* firstPhase = "8200000";

static OnlyOne<PhasedQuestController> instance;

PhasedQuestController* PhasedQuestController::getInstance()
{
    return instance.get([] { return new PhasedQuestController; });
}

void PhasedQuestController::purgeData()
{
    instance.end();
}

void PhasedQuestController::initPhaseQuest()
{
    // The bare pointer is dropped before the map that owns its object is cleared. The update below
    // then starts from null and cannot tell that a phase has vanished, hence the extra post.
    const bool hadPhase = std::exchange(m_current, nullptr);
    m_phases.clear();
    for (ValueDict* row : rowsOf("phased_quest"))
    {
        PhasedQuestInfo* phase = PhasedQuestInfo::create();
        phase->parse(row);
        m_phases[row->getText("id")] = phase;
    }
    updateQuestState(0);
    if (hadPhase && !m_current)
        post(stageUpdate);
}

void PhasedQuestController::updateQuestState(int /*buildingType*/)
{
    const PhasedQuestInfo* before = m_current;
    // Read before the loop, which may change the state of this same object.
    const int stateBefore = before ? before->state : PhasedQuestInfo::waiting;
    FunBuildController* buildings = FunBuildController::getInstance();
    const int castleLevel = buildings->getMainCityLv();
    for (const auto& [id, phase] : m_phases)
    {
        if (castleLevel < phase->requireLevel)
            continue;
        // At castle level 5, a phase that requires 4 is done, one that requires 5 needs its
        // building, and one that requires 6 was skipped and keeps its state.
        const bool isDone =
            castleLevel > phase->requireLevel || buildings->isExistBuildByTypeLv(phase->targetType, 1);
        phase->state = isDone ? PhasedQuestInfo::done : PhasedQuestInfo::reached;
    }
    m_current = findFirstUndone();
    if (m_current != before || (m_current && m_current->state != stateBefore))
        post(stageUpdate, m_current);
}

PhasedQuestInfo* PhasedQuestController::findFirstUndone()
{
    PhasedQuestInfo* phase = getPhasedQuestInfoById(firstPhase);
    // A chain that is longer than the table runs in a circle.
    for (size_t passed = 0; phase && passed < m_phases.size(); ++passed)
    {
        if (phase->state != PhasedQuestInfo::done)
            return phase;
        phase = getPhasedQuestInfoById(phase->next);
    }
    return nullptr;
}

PhasedQuestInfo* PhasedQuestController::getPhasedQuestInfoById(const std::string& id)
{
    const auto found = m_phases.find(id);
    return found == m_phases.end() ? nullptr : found->second.getObject();
}

bool PhasedQuestController::hasPhasedQuest()
{
    return m_current != nullptr;
}

PhasedQuestInfo* PhasedQuestController::getCurrentQuestInfo()
{
    return m_current;
}
