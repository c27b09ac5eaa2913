#include "model/ActivityEventObj.h"

#include "engine/base/Log.h"

ActivityEventObj* ActivityEventObj::create()
{
    PENDING();
    return nullptr;
}

void ActivityEventObj::parse(ValueDict* /*event*/)
{
    PENDING();
}

ValueDict* ActivityEventObj::toDic()
{
    PENDING();
    return nullptr;
}
