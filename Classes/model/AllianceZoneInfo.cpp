/*
 * Fills a tile from a server record or blanks it, so that the same object can serve for another
 * tile.
 */
#include "model/AllianceZoneInfo.h"

#include "engine/base/ValueDict.h"

AllianceZoneInfo* AllianceZoneInfo::create()
{
    auto* made = new AllianceZoneInfo();
    made->autorelease();
    return made;
}

void AllianceZoneInfo::parse(ValueDict* data)
{
    type = data->getInt("type");
    pointItem = data->getInt("pointItem");
    reslevel = data->getInt("reslevel");
    ownerName = data->getText("ownerName");
    x = data->getInt("x");
    y = data->getInt("y");
    allianceName = data->getText("allianceName");
    // Emptied first, because a record without massive means nobody is taking the tile, and an
    // earlier holder would keep isHolding true.
    massive.reset();
    if (const ValueDict* holder = data->getDict("massive"))
    {
        massive.holdingUserName = holder->getText("holding_user_name");
        massive.holdingAllianceName = holder->getText("alliance_name");
    }
}

void AllianceZoneInfo::reset()
{
    type = originTile;
    pointItem = 0;
    reslevel = 0;
    x = 0;
    y = 0;
    ownerName.clear();
    massive.reset();
}
