#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/node/Node.h"
#include "model/PhasedQuestInfo.h"

#include <map>
#include <string>

/** The quests that follow the castle's level, one phase after the other. */
class PhasedQuestController : public Node
{
public:
    /** Its object is the phase that is now current, or none. */
    static constexpr const char* stageUpdate = "phased.quest.stage.update";

    static PhasedQuestController* getInstance();
    static void purgeData();
    void initPhaseQuest();
    /** After a building of that type was built or upgraded. */
    void updateQuestState(int buildingType);
    PhasedQuestInfo* getPhasedQuestInfoById(const std::string& id);
    bool hasPhasedQuest();
    /** The first of the chain that is not done, or null. */
    PhasedQuestInfo* getCurrentQuestInfo();

private:
    PhasedQuestInfo* findFirstUndone();

    std::map<std::string, CCSafeObject<PhasedQuestInfo>> m_phases;
    PhasedQuestInfo* m_current = nullptr;
};
