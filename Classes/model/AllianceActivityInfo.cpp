#include "model/AllianceActivityInfo.h"

#include "engine/base/Log.h"

void AllianceActivityInfo::parse(ValueDict* /*info*/)
{
    PENDING();
}
