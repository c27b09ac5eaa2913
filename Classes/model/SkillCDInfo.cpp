#include "model/SkillCDInfo.h"

#include "engine/base/Log.h"

SkillCDInfo::SkillCDInfo(ValueDict* /*data*/)
{
    PENDING();
}
