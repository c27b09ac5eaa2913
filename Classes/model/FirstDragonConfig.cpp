/*
 * Starts from the defaults of the class and lays the database row over them, so a sparse row still
 * gives a playable setup.
 */
#include "model/FirstDragonConfig.h"

#include "Ext/NumberLists.h"
#include "controller/LocalController.h"
#include "engine/base/ValueDict.h"

#include <algorithm>

FirstDragonConfig FirstDragonConfig::GetConfig()
{
    FirstDragonConfig config;
    const ValueDict* row = rowOf("first_dragon_click");
    // These two are divisors.
    if (const int seconds = row->getInt("coolTime"); seconds > 0)
        config.coolTime = seconds;
    if (const int degrees = row->getInt("maxTemp"); degrees > 0)
        config.maxTemp = degrees;
    row->read("critI", config.critI);
    row->read("critP1", config.critP1);
    row->read("critP2", config.critP2);
    // The marks are taken all four or not at all: a list of three leaves 10, 30, 40 and 60.
    const std::vector<int> marks = numbersOf(row->getText("tempList"), ",");
    if (marks.size() == std::size(config.tempList))
        std::ranges::copy(marks, config.tempList);
    return config;
}
