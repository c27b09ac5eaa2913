/*
 * Reads a reward entry, whose keys come in a long and a short form, into type, id and amount, and
 * looks up its name and picture by type and id.
 */
#include "view/shapes/ShownReward.h"

#include "Ext/CCCommonUtils.h"
#include "controller/RewardController.h"
#include "engine/base/ValueDict.h"

namespace
{
int firstOf(const ValueDict* values, std::initializer_list<const char*> keys)
{
    // The first key present wins, even when its value is 0.
    for (const char* key : keys)
    {
        if (values->has(key))
            return values->getInt(key);
    }
    return 0;
}
} // namespace

ShownReward ShownReward::read(RefObject* entry)
{
    const ValueDict* fields = CCCommonUtils::castDict(entry);
    const int type = firstOf(fields, {"type", "t"});
    const char* valueKey = fields->has("value") ? "value" : "v";
    if (const ValueDict* item = fields->getDict(valueKey))
        return {type, firstOf(item, {"id", "itemId"}), firstOf(item, {"num", "rewardAdd", "count"})};
    const int value = fields->getInt(valueKey);
    // A plain value fills both fields, but for goods it is only the id: 5 gives id 5 and amount 0.
    return {type, value, type == RewardController::goods ? 0 : value};
}

bool ShownReward::isItem() const
{
    return type == RewardController::goods;
}

std::string ShownReward::name() const
{
    return RewardController::getInstance()->getNameByType(type, id);
}

std::string ShownReward::picture() const
{
    return RewardController::getInstance()->getPicByType(type, id);
}
