/*
 * Copies one search result out of a dictionary in the constructor's initializer list, which
 * follows the order of the members. Without a "serverId" the field becomes -1, so 0 stays a real
 * value.
 */
#include "model/PlayerSearchInfo.h"

#include "engine/base/ValueDict.h"

PlayerSearchInfo::PlayerSearchInfo(ValueDict* data)
    : lang(data->getText("lang")), name(data->getText("name")), pic(data->getText("pic")),
      power(data->getInt("power")), uid(data->getText("uid")), allianceName(data->getText("alliancename")),
      level(data->getInt("level")), serverId(data->getInt("serverId", -1)), abbr(data->getText("abbr"))
{
}
