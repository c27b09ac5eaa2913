/*
 * Turns ids and type numbers into pictures, names, colours and texts. Two sources feed it: the
 * constant tables here for resources, queues and qualities, and the game's data rows, read through
 * rowOf and rowsOf. A type number goes through lookOf, which hands back a fallback row for one it
 * doesn't know, so the getters on these tables need no check of their own. Names are kept as text
 * ids and become words in textOrNone.
 */
#include "Ext/CCCommonUtils.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/NumberLists.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/ToolController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "model/EquipInfo.h"
#include "model/ItemId.h"

#include <algorithm>

// Ids and type numbers as names, pictures and texts

namespace
{
using enum FunBuildController::Type;

struct ResourceLook
{
    // Matched by value, not by position: the table has gaps, such as 9 and 12, so a type can't
    // serve as an index.
    int type;
    const char* icon;
    const char* name;
    const char* product;
};
constexpr ResourceLook resourceLooks[] = {
    {0, "com1001_zytb1.png", "102209", "108576"}, // wood
    {1, "com1001_zytb4.png", "102208", "108577"}, // stone
    {2, "com1001_zytb3.png", "102210", "108578"}, // iron
    {3, "com1001_zytb2.png", "102211", "108579"}, // food
    {4, "ui_steel.png", "102212", "108580"},      // silver
    {5, "ui_gold.png", "107518", "108581"},       // gold
    {6, "icon_exp.png", "111101", ""},            // experience
    {7, "", "111102", ""},
    {8, "shuijing.png", "111654", ""}, // crystal
    {10, "Contribution_icon.png", "", ""},
    {11, "Contribution_icon1.png", "", ""},
    {14, "ui_food.png", "", ""},
    {20, "ui_food.png", "102211", ""},
    {21, "ui_gold.png", "107518", ""},
};

struct QueueLook
{
    int type;
    const char* icon;
    const char* name;
    // Types 0 to 12 have ranks of their own; those from 16 on share 0 with types that have no row.
    int rank;
};
constexpr QueueLook queueLooks[] = {
    {0, "building_icon.png", "103650", 1},
    {1, "force_icon.png", "103652", 4},
    {2, "fort_icon.png", "103655", 8},
    {3, "hospital_icon.png", "103653", 5},
    {4, "affairs_icon.png", "103654", 6},
    {5, "march_icon.png", "103651", 2},
    {6, "science_icon.png", "103656", 3},
    {7, "affairs_icon.png", "103668", 9},
    {8, "force_icon.png", "", 10},
    {9, "force_icon.png", "", 11},
    {10, "force_icon.png", "", 12},
    {11, "science_icon.png", "103656", 13},
    {12, "science_icon.png", "103656", 14},
    {16, "march_icon.png", "", 0},
    {17, "march_icon.png", "", 0},
    {18, "march_icon.png", "", 0},
    {19, "jijie.png", "", 0},
    {20, "march_icon.png", "", 0},
    {21, "tile_pop_icon23.png", "", 0},
    {22, "tile_pop_icon25.png", "", 0},
    {23, "tile_pop_icon24.png", "", 0},
    {24, "territory_destroy.png", "", 0},
    {25, "tile_pop_icon27.png", "", 0},
};

struct QualityLook
{
    int type;
    Color3B color;
    const char* name;
    const char* background;
};
// The columns run in step with the quality: the text id is 119043 plus the quality and the picture
// number the quality plus one, so 3 gives "119046" and "tool_4.png".
constexpr QualityLook qualityLooks[] = {
    {0, {227, 227, 227}, "119043", "tool_1.png"}, {1, {36, 255, 0}, "119044", "tool_2.png"},
    {2, {0, 132, 255}, "119045", "tool_3.png"},   {3, {246, 0, 255}, "119046", "tool_4.png"},
    {4, {255, 138, 0}, "119047", "tool_5.png"},   {5, {255, 210, 0}, "119048", "tool_6.png"},
    {6, {255, 0, 0}, "119049", "tool_7.png"},
};

// Gives a reference into the table or to the fallback, so the fallback must outlive the call; a
// temporary would leave the caller with a dangling reference. Of two rows with the same type the
// first would win.
template <class Look, size_t count>
const Look& lookOf(const Look (&looks)[count], int type, const Look& fallback)
{
    const auto found = std::find_if(std::begin(looks), std::end(looks),
                                    [type](const Look& look) { return look.type == type; });
    return found == std::end(looks) ? fallback : *found;
}

const ResourceLook& resourceLook(int type)
{
    // Static, since the reference to it is still used after this function has returned.
    static constexpr ResourceLook none{-1, "", "", ""};
    return lookOf(resourceLooks, type, none);
}

const QueueLook& queueLook(int type)
{
    static constexpr QueueLook none{-1, "", "", 0};
    return lookOf(queueLooks, type, none);
}

const QualityLook& qualityLook(int quality)
{
    // An unknown quality is white and nameless and shares its background with quality 0.
    static constexpr QualityLook none{-1, {255, 255, 255}, "", "tool_1.png"};
    return lookOf(qualityLooks, quality, none);
}

// The tables use "" for "no text", so an empty id stays empty and doesn't reach localText.
std::string textOrNone(const std::string& id)
{
    return id.empty() ? "" : localText(id);
}
} // namespace

std::string CCCommonUtils::getPropById(const std::string& id, const std::string& key)
{
    return rowOf(id)->getText(key);
}

// An item that ToolController knows answers with its own name; for another id the "name" column of
// its row gives a text id.
std::string CCCommonUtils::getNameById(const std::string& id)
{
    std::map<int, ToolInfo>& items = ToolController::getInstance()->m_toolInfos;
    const auto item = items.find(wholeOf(id));
    return item == items.end() ? textOrNone(getPropById(id, "name")) : item->second.getName();
}

std::string CCCommonUtils::getIcon(const std::string& id)
{
    return getPropById(id, "icon") + ".png";
}

std::string CCCommonUtils::getGeneralPicById(const std::string& id)
{
    return getIcon(id);
}

std::string CCCommonUtils::getGeneralBustPicById(const std::string& id)
{
    return getPropById(id, "icon") + "_bust.png";
}

int CCCommonUtils::getGoldBuyItem(const std::string& id)
{
    return rowOf(id)->getInt("price");
}

// Takes the second entry of the list: "11;12;13" gives "12", and a list of one gives "".
std::string CCCommonUtils::getGeneralSkill(const std::string& id)
{
    const std::vector<std::string> skills = splitString(getPropById(id, "skill"), ";");
    return skills.size() < 2 ? "" : skills[1];
}

// Type 2 and pos 3 read column "pos3" of row "8100002", whose entries are counted from 0. An index
// outside the list gives "empty.png".
std::string CCCommonUtils::getSchoolIconByType(int type, int pos, int index)
{
    const std::vector<std::string> icons =
        splitString(getPropById(format("810000%d", type), format("pos%d", pos)), "|");
    return index >= 0 && index < static_cast<int>(icons.size()) ? icons[index] : "empty.png";
}

bool CCCommonUtils::isEquip(int id)
{
    return id >= 1000000 && id <= 1999999;
}

ValueArray* CCCommonUtils::getTypeArray(int type2)
{
    const int cityLevel = FunBuildController::getInstance()->getMainCityLv();
    std::vector<ValueDict*> fitting;
    for (ValueDict* item : rowsOf("goods"))
        if (item->getInt("type2") == type2 && item->getInt("type") == 4 && item->getInt("lv") <= cityLevel)
            fitting.push_back(item);
    // Highest order_num first. The sort is stable, so rows with equal numbers keep the order in
    // which rowsOf gave them; a plain sort could shuffle them.
    std::stable_sort(fitting.begin(), fitting.end(),
                     [](const ValueDict* a, const ValueDict* b)
                     { return a->getInt("order_num") > b->getInt("order_num"); });
    ValueArray* goods = ValueArray::create();
    for (ValueDict* item : fitting)
        goods->add(item);
    return goods;
}

std::string CCCommonUtils::getResourceIconByType(int type)
{
    return resourceLook(type).icon;
}

std::string CCCommonUtils::getResourceNameByType(int type)
{
    return textOrNone(resourceLook(type).name);
}

std::string CCCommonUtils::getResourceProductByType(int type)
{
    return textOrNone(resourceLook(type).product);
}

// The picture number is the resource type plus one: stone is type 1 and has "upgrade2.png". It
// doesn't follow the picture numbers in resourceLooks, where stone has 4.
std::string CCCommonUtils::getResourceAddIcon(int itemId)
{
    switch (itemId)
    {
    case ItemId::woodBoost:
        return "upgrade1.png";
    case ItemId::foodBoost:
        return "upgrade4.png";
    case ItemId::ironBoost:
        return "upgrade3.png";
    case ItemId::stoneBoost:
        return "upgrade2.png";
    default:
        return "";
    }
}

std::string CCCommonUtils::getQueueIconByType(int type)
{
    return queueLook(type).icon;
}

std::string CCCommonUtils::getQueueNameByType(int type)
{
    return textOrNone(queueLook(type).name);
}

int CCCommonUtils::getQueueSortByType(int type)
{
    return queueLook(type).rank;
}

// The -1 for other buildings has no row in queueLooks, so the queue getters answer it with empty
// texts and rank 0.
int CCCommonUtils::getQueueTypeByBuildType(int buildingTypeId)
{
    switch (buildingTypeId)
    {
    case academy:
        return 6;
    case hospital:
        return 3;
    case trapWorkshop:
        return 2;
    case barracks:
        return 1;
    case stable:
        return 8;
    case archeryRange:
        return 9;
    case siegeWorkshop:
        return 10;
    case forge:
        return 11;
    case workshop:
        return 12;
    case 450000:
        return 15;
    case 451000:
        return 14;
    default:
        return -1;
    }
}

Color3B CCCommonUtils::getItemColor(int quality)
{
    return qualityLook(quality).color;
}

std::string CCCommonUtils::getColorName(int quality)
{
    return textOrNone(qualityLook(quality).name);
}

std::string CCCommonUtils::getToolBgByColor(int quality)
{
    return qualityLook(quality).background;
}

// Uses the quality as it is, without table or offset: 2 gives "general_pic_bg_2.png", while
// getToolBgByColor gives "tool_3.png" for it.
std::string CCCommonUtils::getGenHeadBgByColor(int quality)
{
    return format("general_pic_bg_%d.png", quality);
}

Sprite* CCCommonUtils::getRomanSprite(int number)
{
    return CCLoadSprite::createSprite(format("Roman_%d.png", number));
}

std::string CCCommonUtils::getArmIconByType(int number)
{
    return format("arm%d_icon.png", number);
}

// Reads the part behind the first "|", while getTacticsStr reads the part before it. Without a bar
// there are no lines.
std::string CCCommonUtils::getTalentStr(const std::string& text, int value)
{
    std::string lines;
    const size_t bar = text.find('|');
    if (bar == std::string::npos)
        return lines;
    // Talent 1 with value 3 makes the text id "105433": the numbers are written side by side, not
    // added up. Each line ends in a break, the last one too.
    for (const int talent : numbersOf(text.substr(bar + 1)))
        lines += localText(format("1054%d%d", talent + 2, value)) + "\n";
    return lines;
}

std::string CCCommonUtils::getTacticsStr(const std::string& text, int kind)
{
    if (text.empty() || kind < 0 || kind > 3)
        return "";
    // Kind 1 with "12|4" gives text 105412 and then " + 12%". Without a bar, find gives npos and
    // substr takes the whole text.
    return localText(std::to_string(105411 + kind)) + " + " + text.substr(0, text.find('|')) + "%";
}

std::string CCCommonUtils::getItemPropStr(EquipInfo* equip, const std::string& text, int value)
{
    if (text.empty() || !equip)
        return "";
    // attr1 counts on from 105800, so 7 is named by text 105807; text 105800 itself is the pattern
    // that takes the name and the value.
    const std::string name = localText(std::to_string(105800 + integerOf(equip->attr1)));
    std::string line = localText("105800", {name, std::to_string(value)});
    if (equip->attrLevel1 >= rowOf(equip->itemId)->getInt("max"))
        line += localText("105815");
    return line;
}
