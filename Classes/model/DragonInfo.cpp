#include "model/DragonInfo.h"

#include "engine/base/Log.h"

DragonInfo::DragonInfo(ValueDict* /*row*/)
{
    PENDING();
}

void DragonInfo::SetInfoFromXml(ValueDict* /*row*/)
{
    PENDING();
}

void DragonInfo::SetInfoFromServer(ValueDict* /*data*/)
{
    PENDING();
}
