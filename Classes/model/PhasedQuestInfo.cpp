/*
 * Creates a quest phase in its waiting state and fills it from a table row. Parsing leaves `state`
 * alone, so a phase can be read again without losing its progress.
 */
#include "model/PhasedQuestInfo.h"

#include "engine/base/ValueDict.h"

PhasedQuestInfo* PhasedQuestInfo::create()
{
    return createWith<PhasedQuestInfo>(&PhasedQuestInfo::init);
}

bool PhasedQuestInfo::init()
{
    requireLevel = 0;
    state = waiting;
    return true;
}

void PhasedQuestInfo::parse(ValueDict* attributes)
{
    id = attributes->getText("id");
    next = attributes->getText("next");
    hint = attributes->getText("hint");
    requireLevel = attributes->getInt("requirelevel");
    targetType = attributes->getInt("targetType");
    targetPos = attributes->getInt("targetPos");
    btnIcon = attributes->getText("btnIcon") + ".png";
    pic = attributes->getText("pic") + ".png";
    for (int shown = waiting; shown <= done; ++shown)
    {
        // States count from 0 but the columns from 1: `waiting` takes "name1" and `done` takes
        // "name3". The arrays are therefore indexed by state.
        const std::string number = std::to_string(shown + 1);
        titles[shown] = attributes->getText("name" + number);
        descriptions[shown] = attributes->getText("desc" + number);
        icons[shown] = attributes->getText("icon" + number) + ".png";
    }
}
