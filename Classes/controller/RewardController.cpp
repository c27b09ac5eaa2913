#include "controller/RewardController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CCSafeObject.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "controller/EquipmentController.h"
#include "controller/LocalController.h"
#include "controller/ToolController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/node/Node.h"
#include "model/GlobalData.h"

#include <algorithm>

namespace
{
using Type = RewardController::RewardType;

constexpr int noResource = -1;

/** What is known of a type of reward: the server's name, and its look: a resource's, or one of its own. */
struct Kind
{
    int type;
    const char* serverName;
    int resource;
    const char* icon = "";
    const char* text = "";
};

const Kind kinds[] = {
    {Type::wood, "wood", 0},
    {Type::stone, "stone", 1},
    {Type::iron, "iron", 2},
    {Type::food, "food", 3},
    {Type::silver, "silver", 4},
    {Type::gold, "gold", noResource, "ui_gold.png", "107518"},
    {Type::experience, "exp", noResource, "icon_exp.png", "107509"},
    {Type::goods, "goods", noResource},
    {Type::general, "general", noResource},
    {Type::power, "power", noResource, "icon_combat.png", "107510"},
    {Type::honor, "honor", noResource, "Contribution_icon.png", "115810"},
    {Type::alliancePoint, "alliance_point", noResource, "Contribution_icon1.png", "115815"},
    {Type::chip, "chip", 6},
    {Type::diamond, "diamond", 7},
    {Type::equip, "equip", noResource},
    {Type::dragonFood, "dragonFood", 20},
    {Type::dragonGold, "dragonGold", 21},
    {Type::winPoint, "", noResource, "icon_liansheng.png", "138155"},
    {Type::crystal, "crystal", noResource, "shuijing.png", "111654"},
    {Type::soldiers, "", noResource, "item788.png", "7100088"},
};

const Kind* findKind(int type)
{
    const Kind* kind = std::ranges::find(kinds, type, &Kind::type);
    return kind == std::end(kinds) ? nullptr : kind;
}

bool isAmount(int type)
{
    return type == Type::power || RewardController::amountOf(type);
}

using Rewards = std::vector<CCSafeObject<ValueDict>>;

/** Experience leads, power follows it, the others keep their order. */
Rewards ordered(const ValueArray* rewards)
{
    Rewards result;
    for (RefObject* element : *rewards)
    {
        auto* reward = dynamic_cast<ValueDict*>(element);
        if (!reward)
            continue;
        const int type = reward->getInt("type");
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
    for (const int number : {type, value, extra})
        shown->add(BoxedInt::create(number));
}

/** How many more of an item the player has with the reward. */
int gainOf(const ValueDict* item)
{
    return item->getInt("count") - toolOf(item->getInt("itemId")).getCNT();
}

void take(const ValueDict* reward)
{
    const int type = reward->getInt("type");
    if (type == Type::goods)
    {
        const ValueDict* item = CCCommonUtils::castDict(reward->get("value"));
        if (item->has("itemId") && item->has("count"))
            ToolController::getInstance()->addTool(item->getInt("itemId"), item->getInt("count"),
                                                   item->getText("uuid"));
    }
    else if (type == Type::equip)
    {
        ValueArray* pieces = ValueArray::create();
        pieces->add(CCCommonUtils::castDict(reward->get("value")));
        EquipmentController::getInstance()->addEquip(pieces);
    }
    else if (!reward->has("total"))
    {
        return;
    }
    else if (type == Type::power)
    {
        player().questPower = reward->getInt("total");
    }
    else if (int* amount = RewardController::amountOf(type))
    {
        *amount = reward->getInt("total");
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

int* RewardController::amountOf(int type)
{
    GlobalData* global = GlobalData::shared();
    ResourceInfo& resources = global->resourceInfo;
    PlayerInfo& player = global->playerInfo;
    switch (type)
    {
    case wood:
        return &resources.wood;
    case stone:
        return &resources.stone;
    case iron:
        return &resources.iron;
    case food:
        return &resources.food;
    case silver:
        return &resources.silver;
    case gold:
        return &player.gold;
    case experience:
        return &player.exp;
    case honor:
        return &player.allianceInfo.accPoint;
    case alliancePoint:
        return &player.allianceInfo.alliancepoint;
    case chip:
        return &resources.chip;
    case diamond:
        return &resources.diamond;
    case dragonFood:
        return &resources.dragonFood;
    case dragonGold:
        return &resources.dragonGold;
    case winPoint:
        return &player.winPoint;
    default:
        return nullptr;
    }
}

std::string RewardController::retReward(ValueArray* rewards, bool show)
{
    if (!rewards || rewards->count() == 0)
        return "";
    ValueArray* shown = ValueArray::create();
    const Rewards list = ordered(rewards);
    rewards->clear();
    for (const ValueDict* reward : list)
    {
        const int type = reward->getInt("type");
        const ValueDict* thing = CCCommonUtils::castDict(reward->get("value"));
        if (type == Type::goods)
            addShown(shown, type, thing->getInt("itemId"), gainOf(thing));
        else if (type == Type::equip)
            addShown(shown, type, thing->getInt("itemId"), 1);
        else if (isAmount(type))
            addShown(shown, type, reward->getInt("value"), 0);
        take(reward);
    }
    CCSafeNotificationCenter::sharedNotificationCenter()->postNotification(ResourceInfo::resourcesUpdate);
    return show ? flyReward(shown) : "";
}

std::string RewardController::flyReward(ValueArray* shown)
{
    std::string text;
    for (int i = 0; shown && i + 2 < shown->count(); i += 3)
    {
        const int type = shown->getInt(i);
        text += getNameByType(type, shown->getInt(i + 1));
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
        const ValueDict* thing = CCCommonUtils::castDict(reward->get("value"));
        if (type == goods)
            addShown(shown, type, thing->getInt("itemId"), gainOf(thing));
        else if (type == equip || (isAmount(type) && type != winPoint))
            addShown(shown, type, reward->getInt("value"), 0);
    }
    return shown;
}

std::string RewardController::getRewardNameInArrayByIndex(ValueArray* rewards, int index)
{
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
    return shown->getInt(index * 3 + (shown->getInt(index * 3) == goods ? 2 : 1));
}

std::string RewardController::getPicByType(int type, int id)
{
    if (type == goods)
        return CCCommonUtils::getIcon(std::to_string(id));
    if (type == general)
        return CCCommonUtils::getGeneralPicById(std::to_string(id));
    if (type == experience && id == -1)
        return "item505.png";
    const Kind* kind = findKind(type);
    if (!kind)
        return "";
    return kind->resource == noResource ? kind->icon : CCCommonUtils::getResourceIconByType(kind->resource);
}

std::string RewardController::getNameByType(int type, int id)
{
    if (type == goods || type == equip)
        return CCCommonUtils::getNameById(std::to_string(id));
    const Kind* kind = findKind(type);
    if (!kind)
        return "";
    if (kind->resource != noResource)
        return CCCommonUtils::getResourceNameByType(kind->resource);
    return *kind->text ? localText(kind->text) : "";
}

int RewardController::getTypeByName(const std::string& name)
{
    const Kind* kind = name.empty() ? std::end(kinds) : std::ranges::find(kinds, name, &Kind::serverName);
    return kind == std::end(kinds) ? silver : kind->type;
}

ValueArray* RewardController::getBossReward(const std::string& text)
{
    ValueArray* rewards = ValueArray::create();
    for (const std::string& token : CCCommonUtils::splitString(text, "|"))
    {
        const std::vector<std::string> fields = CCCommonUtils::splitString(token, ",");
        if (fields.size() < 3)
            continue;
        const int type = getTypeByName(fields[0]);
        const bool isKnown = type <= silver || type == experience || type == goods || type == power;
        if (isKnown && (type != silver || fields[0] == "silver"))
            addBossRewardItem(rewards, type, fields[2], fields[1]);
    }
    return rewards;
}

ValueArray* RewardController::getRewardArr(ValueDict* resources)
{
    ValueArray* rewards = ValueArray::create();
    for (const char* key : {"exp", "power", "wood", "stone", "iron", "food", "silver", "chip", "diamond",
                            "dragonFood", "dragonGold"})
        if (resources && resources->has(key))
            addRewardArrItem(rewards, getTypeByName(key), resources->getText(key),
                             resources->getInt(std::string(key) + "_not_collected"));
    return rewards;
}

void RewardController::aniComplete(RefObject* node)
{
    if (auto* shown = dynamic_cast<Node*>(node))
        shown->removeFromParent();
}
