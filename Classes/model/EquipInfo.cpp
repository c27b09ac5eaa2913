/*
 * Copies a piece of equipment from a dictionary into fields of the same names. All the fields are
 * assigned on each call, so an object that is parsed again keeps nothing from the data it was
 * filled with before.
 */
#include "model/EquipInfo.h"

#include "engine/base/ValueDict.h"

void EquipInfo::parse(ValueDict* data)
{
    uid = data->getText("uid");
    itemId = data->getText("itemId");
    count = data->getInt("count");
    general = data->getText("general");
    type = data->getInt("type");
    star = data->getInt("star");
    price_buy = data->getInt("price_buy");
    price_sell = data->getInt("price_sell");
    effect1 = data->getText("effect1");
    value1 = data->getInt("value1");
    attr1 = data->getText("attr1");
    attr2 = data->getText("attr2");
    attr3 = data->getText("attr3");
    attr4 = data->getText("attr4");
    attrLevel1 = data->getInt("attrLevel1");
    attrLevel2 = data->getInt("attrLevel2");
    attrLevel3 = data->getInt("attrLevel3");
    attrLevel4 = data->getInt("attrLevel4");
}
