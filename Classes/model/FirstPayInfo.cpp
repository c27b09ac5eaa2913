#include "model/FirstPayInfo.h"

#include "engine/base/Log.h"

void FirstPayInfo::parse(ValueDict* /*data*/)
{
    PENDING();
}
