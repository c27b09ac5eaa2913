#include "model/FriendInfo.h"

#include "engine/base/Log.h"

FriendInfo* FriendInfo::create()
{
    PENDING();
    return nullptr;
}

FriendInfo* FriendInfo::create(ValueDict* /*data*/)
{
    PENDING();
    return nullptr;
}

void FriendInfo::updateInfo(ValueDict* /*data*/)
{
    PENDING();
}
