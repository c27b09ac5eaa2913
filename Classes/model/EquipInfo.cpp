#include "model/EquipInfo.h"

#include "engine/base/Log.h"

void EquipInfo::parse(ValueDict* /*data*/)
{
    PENDING();
}
