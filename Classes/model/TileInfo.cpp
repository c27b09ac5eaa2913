/*
 * A position starts open when its row says 1; otherwise it stays locked until `setOpen`.
 */
#include "model/TileInfo.h"

#include "engine/base/ValueDict.h"

TileInfo::TileInfo(ValueDict* row)
    : position(row->getInt("position")), unlock(row->getInt("unlock")), hide(row->getInt("hide"))
{
    if (unlock == 1)
        state = open;
}

void TileInfo::setOpen()
{
    unlock = 1;
    state = open;
}
