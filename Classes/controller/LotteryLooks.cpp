/*
 * Turns reward keys into what the player sees: icons, names, descriptions and the labels of
 * multipliers. Keys are tried against the table of plain amounts first, then against the
 * multipliers, and what is left is treated as equipment or an item and looked up in its
 * controller. The chest has a picture of its own but no entry in the table. Texts are given as ids
 * and localized when they are asked for.
 */
#include "controller/LotteryController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJBMFont.h"
#include "Ext/ResourcePicture.h"
#include "controller/EquipmentController.h"
#include "controller/LocalController.h"
#include "controller/ToolController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"

#include <algorithm>

// The pictures, names and descriptions of the lottery's rewards.

namespace
{
constexpr const char* numberFont = "pve_fnt_boss.fnt";

/** A reward that is an amount. Where it has no icon it takes that of the item with its key. */
struct Look
{
    int key;
    const char* cardIcon;
    const char* hintIcon;
    const char* name;
    // Also decides the form of getItemDes: with a description the title is the bare name, without
    // one the title carries the amount.
    const char* description = nullptr;
};

// Several keys share a name, such as 6 and 12, which differ only in the hint's icon: 6 has none
// and takes the common one.
constexpr Look looks[] = {
    {0, resourcePicture(0), "ui_wood.png", "102209"},
    {1, resourcePicture(1), "ui_silver.png", "107512"},
    {2, resourcePicture(2), "ui_stone.png", "102210"},
    {3, resourcePicture(3), "ui_food.png", "102211"},
    {4, resourcePicture(4), "ui_silver.png", "107512"},
    {5, resourcePicture(5), "Lottery_gold.png", "107518"},
    {6, "Lottery_bargaining-chip1.png", nullptr, "111101", "111117"},
    {7, "Lottery_bargaining-chip2.png", nullptr, "111102", "111118"},
    {12, "Lottery_bargaining-chip1.png", "item409.png", "111101", "111117"},
    {13, "Lottery_bargaining-chip2.png", "item410.png", "111102", "111118"},
};

const Look* findLook(int key)
{
    const Look* look = std::ranges::find(looks, key, &Look::key);
    return look == std::end(looks) ? nullptr : look;
}

// The member pointer picks the column, so the cards and the hint share one lookup and one
// fallback.
std::string iconOf(int key, const char* Look::*place)
{
    if (key == LotteryController::chest)
        return "Lottery_baoxiang.png";
    const Look* look = findLook(key);
    return look && look->*place ? look->*place : CCCommonUtils::getIcon(std::to_string(key));
}

std::string factorOf(int multiplier)
{
    constexpr int factors[] = {2, 3, 5, 10, 15, 20};
    // The key must be a multiplier, as the callers check first, because it is used as an index:
    // 200 gives 2 and 203 gives 10. The list needs one factor for each key from firstMultiplier to
    // lastMultiplier.
    return std::to_string(factors[multiplier - LotteryController::firstMultiplier]);
}

// Gives a copy, and a default one for an unknown id, so callers need no check.
EquipmentInfo equipmentOf(int id)
{
    const auto& kinds = EquipmentController::getInstance()->m_equipInfos;
    const auto kind = kinds.find(id);
    return kind == kinds.end() ? EquipmentInfo() : kind->second;
}

/** Of equipment or an item. */
std::string thingName(int id)
{
    // An item is known by its name alone; equipment also gets its level, since that is part of
    // what the player wins.
    if (!CCCommonUtils::isEquip(id))
        return toolOf(id).getName();
    const EquipmentInfo equipment = equipmentOf(id);
    return localText(equipment.name) + "   " + localText("102203") + " " + std::to_string(equipment.level);
}

std::string thingDescription(int id)
{
    return localText(CCCommonUtils::isEquip(id) ? equipmentOf(id).description : toolOf(id).des);
}
} // namespace

BitmapLabel* LotteryController::getLabelBMfont(int multiplierId)
{
    return CCLabelQJBMFont::create(isMultiplier(multiplierId) ? "x" + factorOf(multiplierId) : "",
                                   numberFont);
}

std::string LotteryController::getLotteryIcon(int rewardKey)
{
    return iconOf(rewardKey, &Look::cardIcon);
}

std::string LotteryController::getIcon(const std::string& rewardKey)
{
    return iconOf(wholeOf(rewardKey), &Look::hintIcon);
}

std::string LotteryController::getLotteryName(int rewardKey, int amount)
{
    const std::string number = CC_CMDITOA(amount);
    std::string name;
    // Plain amounts put the number in front of the name, items put it behind after an X. A
    // multiplier drops the amount: 201 gives "X3".
    if (const Look* look = findLook(rewardKey))
        name = number + " " + localText(look->name);
    else if (isMultiplier(rewardKey))
        name = "X" + factorOf(rewardKey);
    else
        name = thingName(rewardKey) + " X " + number;
    LOG_INFO("LotteryName:%s,%s", number.c_str(), name.c_str());
    return name;
}

// Each case appends exactly two texts, the second being empty for an amount without a description.
void LotteryController::getItemDes(int position, std::vector<std::string>& out, bool fromLayout)
{
    Card card;
    if (fromLayout)
        getRewardInfo(position, card);
    else
        getReward2Map(position, card);

    // Both getters append a key and an amount even for a missing card, so the first two entries
    // exist.
    const int key = wholeOf(card[0]);
    const Look* look = findLook(key);
    if (look && look->description)
        out.insert(out.end(), {localText(look->name), localText(look->description)});
    else if (look)
        out.insert(out.end(), {card[1] + " " + localText(look->name), ""});
    else if (isMultiplier(key))
        out.insert(out.end(), {"X" + factorOf(key), localText("111115")});
    else
        out.insert(out.end(), {thingName(key), thingDescription(key)});
}

void LotteryController::addCountInfo(Node* icon, const std::string& itemId)
{
    constexpr int lastOwnKey = 1000; // up to here the keys are the lottery's own
    const int id = wholeOf(itemId);
    const auto& items = ToolController::getInstance()->m_toolInfos;
    const auto found = items.find(id);
    // The icon stays as it is for the lottery's own keys, even if an item has the same id, and for
    // ids without an item.
    if (id <= lastOwnKey || found == items.end())
        return;
    const ToolInfo& item = found->second;
    // Only resource items with a parameter get an amount written on them.
    if (item.type != ToolInfo::resource || item.getPara().empty())
        return;

    CCCommonUtils::addGoodsAmount(item, icon, icon->getContentSize());
}
