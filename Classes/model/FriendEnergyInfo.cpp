/*
 * Makes a record of energy that a friend has sent; the form with data fills an empty record from
 * the dictionary, which must not be null.
 */
#include "model/FriendEnergyInfo.h"

#include "engine/base/ValueDict.h"

FriendEnergyInfo* FriendEnergyInfo::create()
{
    return createWith<FriendEnergyInfo>(&FriendEnergyInfo::init);
}

FriendEnergyInfo* FriendEnergyInfo::create(const ValueDict* data)
{
    FriendEnergyInfo* info = create();
    info->uuid = data->getText("uuid");
    info->name = data->getText("name");
    info->energy = data->getInt("energy");
    info->pic = data->getText("pic");
    info->time = data->getLong("time");
    return info;
}
