/*
 * Creates autoreleased records, which a holder must retain to keep, and fills them from the
 * server's data by key.
 */
#include "model/MatchedUserInfo.h"

#include "engine/base/ValueDict.h"

MatchedUserInfo* MatchedUserInfo::create()
{
    auto* made = new MatchedUserInfo();
    made->autorelease();
    return made;
}

// `data` is read without a check, so it must not be null.
void MatchedUserInfo::update(const ValueDict* data)
{
    data->read("uid", uid);
    data->read("name", name);
    data->read("pic", pic);
    data->read("picVer", picVer);
    data->read("level", level);
    data->read("pointId", pointId);
    data->read("abbr", abbr);
    data->read("num", num);
    data->read("rType", rType);
    data->read("type", type);
}
