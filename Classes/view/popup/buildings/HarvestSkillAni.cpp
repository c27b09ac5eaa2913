#include "view/popup/buildings/HarvestSkillAni.h"

#include "engine/base/Log.h"

HarvestSkillAni* HarvestSkillAni::create(int /*kind*/)
{
    PENDING();
    return nullptr;
}
