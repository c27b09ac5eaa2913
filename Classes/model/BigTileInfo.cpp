/*
 * Reads a zone's row and derives its starting state from the unlock column; setOpen later changes
 * both together.
 */
#include "model/BigTileInfo.h"

#include "engine/base/ValueDict.h"

BigTileInfo::BigTileInfo(ValueDict* row)
    : id(row->getInt("id")), unlock(row->getInt("unlock")), silver(row->getInt("silver")),
      wood(row->getInt("wood")), stone(row->getInt("stone")), food(row->getInt("food")),
      iron(row->getInt("iron")), lv(row->getInt("lv")), position(row->getText("position")),
      pos(row->getInt("pos")), gold(row->getInt("gold")), inner(row->getText("inner") == "1")
{
    // Other numbers, 0 among them, keep the default `locked`.
    if (unlock == 1)
        state = open;
    else if (unlock == 2)
        state = lockedWithoutMark;
}

void BigTileInfo::setOpen()
{
    unlock = 1;
    state = open;
}
