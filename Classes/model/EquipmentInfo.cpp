#include "model/EquipmentInfo.h"

#include "engine/base/Log.h"

EquipmentInfo::EquipmentInfo(ValueDict* /*row*/)
{
    PENDING();
}

void EquipmentInfo::setLongProperty(const std::string& /*properties*/)
{
    PENDING();
}
