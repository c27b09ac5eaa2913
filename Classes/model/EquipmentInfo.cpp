/*
 * Reads a kind of equipment from its table row: texts, costs, materials and up to five numbered
 * properties. A property is spread over three maps with the same key, its title, its value and its
 * effects. Plain gear takes them from numbered columns. Crystal gear packs several into the first
 * columns, so its maps are built anew from these and from what the server has rolled.
 */
#include "model/EquipmentInfo.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/NumberLists.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"

#include <algorithm>

/** Calls with each of the keys "stem1" to "stem4", up to the first that is missing. */
template <class Take>
static void forEachProperty(const ValueDict* row, const std::string& stem, const Take& take)
{
    // A gap ends the search: with "para1" and "para3" but no "para2", only the first is taken.
    for (int index = 1; index <= 4 && row->has(stem + std::to_string(index)); ++index)
        take(index, row->getText(stem + std::to_string(index)));
}

static std::vector<float> readEffects(const std::string& list, const char* separator)
{
    const std::vector<int> effects = numbersOf(list, separator);
    return {effects.begin(), effects.end()};
}

EquipmentInfo::EquipmentInfo(ValueDict* row)
{
    id = row->getInt("id");
    level = row->getInt("level");
    site = row->getInt("site");
    color = row->getInt("color");
    son_equipment = row->getInt("son_equipment");
    name = row->getText("name");
    description = row->getText("description");
    icon = row->getText("icon");
    cost = row->getText("cost");
    time = row->getInt("time");
    break_down = row->getInt("break_down");
    break_up = row->getInt("break_up");
    show = row->getText("show");
    power = row->getInt("power");
    para1 = row->getText("para1");
    num1 = row->getText("num1");
    show1 = row->getText("show1");
    forEachProperty(row, "show", [this](int index, const std::string& text) { showMap[index] = text; });
    forEachProperty(row, "num",
                    [this](int index, const std::string& text)
                    { numMap[index] = static_cast<float>(realOf(text)); });
    forEachProperty(row, "para",
                    [this](int index, const std::string& text) { paraMap[index] = readEffects(text, "|"); });
    for (const char* key : {"material1", "material2", "material3", "material4"})
    {
        const std::string material = row->getText(key);
        // Empty columns are skipped, so `materials` may be shorter than four and its places don't
        // match the column numbers.
        if (material.empty())
            continue;
        materials.push_back(material);
        // The first number is the material and the second how many; the same material in two
        // columns is added up, so 3 and 2 make 5.
        if (const std::vector<int> parts = numbersOf(material); parts.size() > 1)
            mateMap[parts[0]] += parts[1];
    }
    // Has to come after `site`, `para1`, `num1` and `show1` are set, because it reads them.
    setLongProperty(""); // a kind of crystal gear has several properties in one
}

void EquipmentInfo::setLongProperty(const std::string& properties)
{
    if (site != crystalSite)
        return;
    // The maps are emptied first, so each call replaces the properties rolled before, and those
    // that the constructor read column by column.
    paraMap.clear();
    numMap.clear();
    showMap.clear();
    const auto set =
        [this](int index, const std::string& effects, const std::string& value, const std::string& title)
    {
        paraMap[index] = readEffects(effects, "@");
        numMap[index] = static_cast<float>(realOf(value));
        showMap[index] = title;
    };

    // The kind's own properties take the odd places, those that the server rolled the even ones.
    const std::vector<std::string> effects = CCCommonUtils::splitString(para1, "|");
    const std::vector<std::string> values = CCCommonUtils::splitString(num1, "|");
    const std::vector<std::string> titles = CCCommonUtils::splitString(show1, "|");
    // The shortest of the three lists decides, so no property lacks its value or title.
    const int own = static_cast<int>(std::min({effects.size(), values.size(), titles.size()}));
    // Entries 0, 1 and 2 go to places 1, 3 and 5; a fourth would get 7 and is left out.
    for (int i = 0, index = 1; i < own && index <= mostProperties; ++i, index += 2)
        set(index, effects[i], values[i], titles[i]);

    int index = 2;
    for (const std::string& entry : CCCommonUtils::splitString(properties, "|"))
    {
        const std::vector<std::string> rolled = CCCommonUtils::splitString(entry, ",");
        // A malformed entry takes up no place, so the next good one moves up. Only places 2 and 4
        // are within the limit.
        if (rolled.size() != 3 || index > mostProperties)
            continue;
        set(index, rolled[0], rolled[1], rolled[2]);
        index += 2;
    }
}

std::string EquipmentInfo::propertyLine(int property) const
{
    const auto text = showMap.find(property);
    const auto value = numMap.find(property);
    // Title and value are looked up separately, since plain gear may have one column without the
    // other.
    if (text == showMap.end() || text->second.empty() || value == numMap.end())
        return {};
    return localText(text->second) + " +" + CC_ITOA_MONEY(value->second) + "%";
}
