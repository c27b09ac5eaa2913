#include "model/ChatInfo.h"

#include "engine/base/Log.h"

ChatInfo::ChatInfo()
{
    PENDING();
}

ChatInfo::ChatInfo(ValueDict* /*data*/)
{
    PENDING();
}
