#include "model/EnemyInfo.h"

#include "engine/base/Log.h"

EnemyInfo::EnemyInfo()
{
    PENDING();
}

EnemyInfo::EnemyInfo(ValueDict* /*data*/)
{
    PENDING();
}
