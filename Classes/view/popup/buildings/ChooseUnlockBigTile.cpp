#include "view/popup/buildings/ChooseUnlockBigTile.h"

#include "engine/base/Log.h"

ChooseUnlockBigTile* ChooseUnlockBigTile::create(int /*zone*/)
{
    PENDING();
    return nullptr;
}
