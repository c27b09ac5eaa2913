#include "model/PhasedQuestInfo.h"

#include "engine/base/Log.h"

PhasedQuestInfo* PhasedQuestInfo::create()
{
    PENDING();
    return nullptr;
}

void PhasedQuestInfo::parse(ValueDict* /*attributes*/)
{
    PENDING();
}
