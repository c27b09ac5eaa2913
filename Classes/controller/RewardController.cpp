/*
 * Gives reward lists to the player and turns them into names, pictures and rows of numbers for
 * display. retReward orders the list, notes what it can show as three numbers a reward in a flat
 * array, takes each reward, and lets flyReward make a text of the array. retRewardArr builds such
 * an array without giving anything, and the two lookups by index read from it. RewardKind
 * describes the types, and its flags select those fit for a list, a boss text or a scout's report.
 */
#include "controller/RewardController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CCSafeObject.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "controller/EquipmentController.h"
#include "controller/LocalController.h"
#include "controller/RewardKinds.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/node/Node.h"
#include "model/GlobalData.h"
#include "model/PaidAhead.h"
#include "model/ToolInfo.h"

#include <algorithm>

namespace
{
using Type = RewardController::RewardType;

/** Whether a list may add to the player's amount. */
bool isAmount(int type)
{
    return RewardKind::find(type, RewardKind::list);
}

using Rewards = std::vector<CCSafeObject<ValueDict>>;

/** Experience leads, power follows it, the others keep their order. */
Rewards ordered(const ValueArray* rewards)
{
    Rewards result;
    for (ValueDict* reward : recordsOf(rewards))
    {
        const int type = reward->getInt("type");
        // Used below as an offset of 0 or 1. From wood, power, experience, silver, power goes
        // before wood, then experience before power, and silver is appended: experience, power,
        // wood, silver.
        const bool afterFirst =
            type == Type::power && !result.empty() && result[0]->getInt("type") == Type::experience;
        if (type == Type::experience || type == Type::power)
            result.insert(result.begin() + afterFirst, reward);
        else
            result.emplace_back(reward);
    }
    return result;
}

void addShown(ValueArray* shown, int type, int value, int extra)
{
    // Readers step through the array by three, so a reward must add exactly three numbers, with 0
    // for an unused one.
    for (const int number : {type, value, extra})
        shown->add(BoxedInt::create(number));
}

/** How many more of an item the player has with the reward. */
int gainOf(const ValueDict* item)
{
    const int id = item->getInt("itemId");
    // The count in a reward is a new total, not an increase: if asOfNow leaves 12 as it is and the
    // player has 10, the gain is 2.
    return asOfNow(id, item->getInt("count")) - toolOf(id).getCNT();
}

void take(const ValueDict* reward)
{
    const int type = reward->getInt("type");
    if (type == Type::goods)
    {
        const ValueDict* item = reward->dict("value");
        if (item->has("itemId") && item->has("count"))
            takeItem(item);
    }
    else if (type == Type::equip)
    {
        ValueArray* pieces = ValueArray::create();
        pieces->add(reward->dict("value"));
        EquipmentController::getInstance()->addEquip(pieces);
    }
    else if (!reward->has("total"))
    {
        // Without a "total" nothing is stored; the "value" of such a reward serves for display and
        // is not added to the player's amount.
        return;
    }
    else if (type == Type::power)
    {
        // Assigned, not added, so taking the same reward twice does not double the power.
        player().questPower = reward->getInt("total");
    }
    else if (const RewardKind* kind = RewardKind::find(type, RewardKind::list))
    {
        kind->takeTotal(reward->getInt("total"));
    }
}

ValueDict* entryOf(std::initializer_list<std::pair<const char*, std::string>> values)
{
    ValueDict* entry = ValueDict::create();
    for (const auto& [key, value] : values)
        entry->set(key, value);
    return entry;
}

void addBossRewardItem(ValueArray* rewards, int type, const std::string& value, const std::string& id)
{
    rewards->add(entryOf({{"t", std::to_string(type)}, {"v", value}, {"id", id}}));
}

void addRewardArrItem(ValueArray* rewards, int type, const std::string& value, int notCollected)
{
    rewards->add(entryOf(
        {{"type", std::to_string(type)}, {"value", value}, {"notCollect", std::to_string(notCollected)}}));
}
} // namespace

RewardController* RewardController::getInstance()
{
    static auto* instance = new RewardController();
    return instance;
}

std::string RewardController::retReward(ValueArray* rewards, bool show)
{
    if (!rewards || rewards->count() == 0)
        return "";
    ValueArray* shown = ValueArray::create();
    const Rewards list = ordered(rewards);
    // The entries outlive this because `list` holds them in safe objects; it must be filled before
    // the caller's array is emptied.
    rewards->clear();
    for (const ValueDict* reward : list)
    {
        const int type = reward->getInt("type");
        const ValueDict* thing = reward->dict("value");
        if (type == Type::goods)
            addShown(shown, type, thing->getInt("itemId"), gainOf(thing));
        else if (type == Type::equip)
            addShown(shown, type, thing->getInt("itemId"), 1);
        else if (isAmount(type))
            addShown(shown, type, reward->getInt("value"), 0);
        // Must come after addShown, as gainOf compares the reward with what the player had before
        // it.
        take(reward);
    }
    // Sent once, after the last reward is taken, so that listeners do not see a half-given list.
    // With `show` false the rewards are given all the same.
    post(ResourceInfo::resourcesUpdate);
    return show ? flyReward(shown) : "";
}

std::string RewardController::flyReward(ValueArray* shown)
{
    std::string text;
    for (int i = 0; shown && i + 2 < shown->count(); i += 3)
    {
        const int type = shown->getInt(i);
        text += getNameByType(type, shown->getInt(i + 1));
        // Items and equipment have their id second and their number third, the others their amount
        // second: 0, 500, 0 puts 500 after the name of wood. A general gets a name only.
        if (type != general)
            text += " + " + CC_CMDITOA(shown->getInt(type == goods || type == equip ? i + 2 : i + 1));
        text += "  ";
    }
    return text;
}

ValueArray* RewardController::retRewardArr(ValueArray* rewards)
{
    if (!rewards || rewards->count() == 0)
        return nullptr;
    ValueArray* shown = ValueArray::create();
    for (const ValueDict* reward : ordered(rewards))
    {
        const int type = reward->getInt("type");
        const ValueDict* thing = reward->dict("value");
        // Nothing is taken between entries, so two entries for one item are both measured against
        // the same stock.
        if (type == goods)
            addShown(shown, type, thing->getInt("itemId"), gainOf(thing));
        else if (type == equip || (isAmount(type) && type != winPoint))
            addShown(shown, type, reward->getInt("value"), 0);
    }
    return shown;
}

std::string RewardController::getRewardNameInArrayByIndex(ValueArray* rewards, int index)
{
    // The index counts the rewards that retRewardArr keeps, in its order, not the entries of
    // `rewards`: experience moves to the front, and a skipped entry shifts those behind it.
    const ValueArray* shown = retRewardArr(rewards);
    if (!shown || index < 0 || index * 3 >= shown->count())
        return "";
    return getNameByType(shown->getInt(index * 3), shown->getInt(index * 3 + 1));
}

int RewardController::getRewardCountInArrayByIndex(ValueArray* rewards, int index)
{
    const ValueArray* shown = retRewardArr(rewards);
    if (!shown || index < 0 || index * 3 >= shown->count())
        return 0;
    // At index 1 this reads element 5, the gain, for an item, but element 4, the amount, for wood.
    return shown->getInt(index * 3 + (shown->getInt(index * 3) == goods ? 2 : 1));
}

std::string RewardController::getPicByType(int type, int id)
{
    if (type == goods)
        return CCCommonUtils::getIcon(std::to_string(id));
    if (type == general)
        return CCCommonUtils::getGeneralPicById(std::to_string(id));
    // Has to precede the lookup below, which goes by type alone and ignores the id.
    if (type == experience && id == -1)
        return "item505.png";
    const RewardKind* kind = RewardKind::find(type);
    if (!kind)
        return "";
    return kind->resource == RewardKind::noResource ? kind->icon
                                                    : CCCommonUtils::getResourceIconByType(kind->resource);
}

std::string RewardController::getNameByType(int type, int id)
{
    if (type == goods || type == equip)
        return CCCommonUtils::getNameById(std::to_string(id));
    const RewardKind* kind = RewardKind::find(type);
    if (!kind)
        return "";
    if (kind->resource != RewardKind::noResource)
        return CCCommonUtils::getResourceNameByType(kind->resource);
    // An empty key means that the type has no name, so it is not looked up.
    return *kind->text ? localText(kind->text) : "";
}

int RewardController::getTypeByName(const std::string& name)
{
    const RewardKind* kind = RewardKind::findByName(name);
    // Silver is also a real answer, so callers cannot recognise an unknown name by it.
    // getBossReward therefore asks findByName itself and skips such names.
    return kind ? kind->type : silver;
}

ValueArray* RewardController::getBossReward(const std::string& text)
{
    ValueArray* rewards = ValueArray::create();
    for (const std::string& token : CCCommonUtils::splitString(text, "|"))
    {
        const std::vector<std::string> fields = CCCommonUtils::splitString(token, ",");
        if (fields.size() < 3)
            continue;
        const RewardKind* kind = RewardKind::findByName(fields[0]);
        // The text has the id before the value, the call has it after: if "wood" is a name allowed
        // here, "wood,0,500" gives t 0, v 500 and id 0.
        if (kind && kind->ways & RewardKind::bossText)
            addBossRewardItem(rewards, kind->type, fields[2], fields[1]);
    }
    return rewards;
}

ValueArray* RewardController::getRewardArr(ValueDict* resources)
{
    // Experience and power lead, the others follow by number.
    std::vector<const RewardKind*> kinds = RewardKind::allOf(RewardKind::scoutReport);
    // False sorts before true, so experience (false, 6) and power (false, 9) come before wood
    // (true, 0).
    const auto place = [](const RewardKind* kind)
    { return std::pair(kind->type != experience && kind->type != power, kind->type); };
    std::ranges::sort(kinds, {}, place);

    ValueArray* rewards = ValueArray::create();
    // Null resources give an empty array, not null, and a kind that they lack adds no entry.
    for (const RewardKind* kind : kinds)
        if (resources && resources->has(kind->name))
            addRewardArrItem(rewards, kind->type, resources->getText(kind->name),
                             resources->getInt(std::string(kind->name) + "_not_collected"));
    return rewards;
}

void RewardController::aniComplete(RefObject* node)
{
    // The cast gives null for a null pointer or an object that is no Node, and both are passed
    // over.
    if (auto* shown = dynamic_cast<Node*>(node))
        shown->removeFromParent();
}
