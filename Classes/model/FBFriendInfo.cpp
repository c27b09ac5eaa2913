/*
 * Makes friends for the lists; the fuller form adds id, name and picture and leaves the other
 * fields at their defaults.
 */
#include "model/FBFriendInfo.h"

FBFriendInfo* FBFriendInfo::create()
{
    return createWith<FBFriendInfo>(&FBFriendInfo::init);
}

FBFriendInfo* FBFriendInfo::create(const std::string& fbId, const std::string& name,
                                   const std::string& pictureUrl)
{
    FBFriendInfo* info = create();
    info->fbId = fbId;
    info->name = name;
    info->pictureUrl = pictureUrl;
    return info;
}
