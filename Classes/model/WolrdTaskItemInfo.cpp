/*
 * Fills a world task from server data and the local property table, which supplies the icon by
 * task id. Calling parse again overwrites the fields and rebuilds the item list.
 */
#include "model/WolrdTaskItemInfo.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/NumberLists.h"
#include "engine/base/ValueDict.h"

WolrdTaskItemInfo* WolrdTaskItemInfo::create()
{
    return createWith<WolrdTaskItemInfo>(&WolrdTaskItemInfo::init);
}

void WolrdTaskItemInfo::parse(const ValueDict* data)
{
    taskId = std::to_string(data->getInt("id"));
    icon = CCCommonUtils::getPropById(taskId, "icon") + ".png";
    uuid = data->getText("uuid");
    level = data->getInt("level");
    type = data->getInt("type");
    needValue = data->getInt("need_value");
    curValue = data->getInt("cur_value");
    state = data->getInt("state");
    targetId = data->getInt("targetId");
    marchId = data->getText("marchid");
    needArmy = data->getInt("need_army");

    const ValueDict* award = data->dict("award");
    exp = award->getText("exp");
    wood = award->getText("wood");
    food = award->getText("food");
    stone = award->getText("stone");
    iron = award->getText("iron");
    const std::vector<int> ids = numbersOf(award->getText("item"), "|");
    const std::vector<int> counts = numbersOf(award->getText("num"), "|");
    items.clear();
    // Ids and counts pair by position, and the shorter list decides: ids "5|7|9" with counts "2|1"
    // give (5, 2) and (7, 1), and 9 is dropped.
    for (size_t i = 0; i < ids.size() && i < counts.size(); ++i)
        items.emplace_back(ids[i], counts[i]);
}
