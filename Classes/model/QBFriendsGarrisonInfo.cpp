#include "model/QBFriendsGarrisonInfo.h"

#include "engine/base/Log.h"

QBFriendsGarrisonInfo::QBFriendsGarrisonInfo(ValueDict* /*data*/)
{
    PENDING();
}

void QBFriendsGarrisonInfo::setData(ValueDict* /*data*/)
{
    PENDING();
}

int QBFriendsGarrisonInfo::uuid2buildTypeId(const std::string& /*uuid*/)
{
    PENDING();
    return 0;
}
