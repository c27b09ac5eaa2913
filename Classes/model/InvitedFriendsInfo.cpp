/*
 * Creates and fills the record of an invited player; whoever keeps the autoreleased object has to
 * retain it.
 */
#include "model/InvitedFriendsInfo.h"

#include "engine/base/ValueDict.h"

InvitedFriendsInfo* InvitedFriendsInfo::create()
{
    auto* info = new InvitedFriendsInfo;
    info->autorelease();
    return info;
}

InvitedFriendsInfo* InvitedFriendsInfo::create(ValueDict* data)
{
    InvitedFriendsInfo* info = create();
    info->updateInfo(data);
    return info;
}

void InvitedFriendsInfo::updateInfo(ValueDict* data)
{
    data->read("inviteeUid", inviteeUid);
    data->read("mainLv", mainLv);
    // A missing level becomes 999, so a castle of level 30 has no reward waiting.
    nextLv = data->getInt("nextLv", never);
    data->read("name", name);
    data->read("server", server);
    data->read("abbr", abbr);
    data->read("level", level);
    data->read("pic", pic);
}
