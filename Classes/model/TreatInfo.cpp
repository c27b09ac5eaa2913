#include "model/TreatInfo.h"

#include "engine/base/Log.h"

TreatInfo::TreatInfo()
{
    PENDING();
}

TreatInfo::TreatInfo(ValueDict* /*data*/)
{
    PENDING();
}
