#include "view/popup/events/OpenBigTileReward.h"

#include "engine/base/Log.h"

OpenBigTileReward* OpenBigTileReward::create(ValueArray* /*rewards*/)
{
    PENDING();
    return nullptr;
}

void OpenBigTileReward::setData()
{
    PENDING();
}

void OpenBigTileReward::show()
{
    PENDING();
}
