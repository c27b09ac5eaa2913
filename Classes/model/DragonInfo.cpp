/*
 * Fills a dragon from two sources: the table row brings its name, system, star and gain, the
 * server's data its uuid, place, exp and sell.
 */
#include "model/DragonInfo.h"

#include "engine/base/ValueDict.h"

DragonInfo::DragonInfo(ValueDict* row)
{
    SetInfoFromXml(row);
}

void DragonInfo::SetInfoFromXml(ValueDict* row)
{
    id = row->getInt("id");
    name = row->getText("name");
    level = row->getInt("level");
    system = row->getText("system");
    star = row->getInt("star");
    gain = row->getInt("gain");
}

void DragonInfo::SetInfoFromServer(ValueDict* data)
{
    place = data->getText("place");
    exp = data->getInt("exp");
    // `id` and `level` are in the row too; whichever source is read last decides them.
    id = data->getInt("id");
    level = data->getInt("level");
    uuid = data->getText("uuid");
    sell = data->getInt("sell");
}
