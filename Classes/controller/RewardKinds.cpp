/*
 * Keeps one constant table that ties each type of reward to its names, the ways in which it comes
 * as an amount, the place where the player's amount is kept, and its look. The find functions and
 * allOf search this table and hand out pointers into it, so a caller compares or keeps pointers
 * and frees nothing. takeTotal then writes a new total through the function that the row names.
 * Items have no such place, so takeItem passes them to ToolController instead.
 */
#include "controller/RewardKinds.h"

#include "Ext/Everyday.h"
#include "controller/RewardController.h"
#include "controller/ToolController.h"
#include "engine/base/ValueDict.h"
#include "model/GlobalData.h"
#include "model/PaidAhead.h"

#include <algorithm>

namespace
{
using Type = RewardController::RewardType;
using enum RewardKind::Way;

constexpr int noResource = RewardKind::noResource;
constexpr unsigned lists = list | eventList;
// The flags add up bit by bit: lists is 1 + 2 = 3, ofResources is 3 + 4 + 16 = 23, and allWays is
// 23 + 8 = 31.
constexpr unsigned ofResources = lists | newTotal | scoutReport;
constexpr unsigned allWays = ofResources | bossText;

// The unnamed parameter serves overload resolution alone: the class in the member pointer's type
// decides which object holds the amount. An amount in a further class needs its own overload
// before held can use it.
ResourceInfo& holderOf(int ResourceInfo::* /*amount*/)
{
    return GlobalData::shared()->resourceInfo;
}

PlayerInfo& holderOf(int PlayerInfo::* /*amount*/)
{
    return player();
}

AllianceInfo& holderOf(int AllianceInfo::* /*amount*/)
{
    return player().allianceInfo;
}

// Each amount gets its own function without parameters, whose address can stand in the constexpr
// table. The holder is looked up at each call, so the table itself refers to no player data.
template <auto amount>
int& held()
{
    return holderOf(amount).*amount;
}

// In the order in which new totals are shown
constexpr RewardKind kinds[] = {
    {Type::silver, "silver", "money", allWays, held<&ResourceInfo::silver>, 4},
    {Type::wood, "wood", "wood", allWays, held<&ResourceInfo::wood>, 0},
    {Type::food, "food", "food", allWays, held<&ResourceInfo::food>, 3},
    {Type::iron, "iron", "iron", allWays, held<&ResourceInfo::iron>, 2},
    {Type::stone, "stone", "stone", allWays, held<&ResourceInfo::stone>, 1},
    {Type::gold, "gold", "gold", lists | newTotal, held<&PlayerInfo::gold>, noResource, "ui_gold.png",
     "107518"},
    {Type::crystal, "crystal", "crystal", newTotal, held<&PlayerInfo::crystal>, noResource, "shuijing.png",
     "111654"},
    {Type::chip, "chip", "chip", ofResources, held<&ResourceInfo::chip>, 6},
    {Type::diamond, "diamond", "diamond", ofResources, held<&ResourceInfo::diamond>, 7},
    {Type::dragonFood, "dragonFood", "dragonFood", ofResources, held<&ResourceInfo::dragonFood>, 20},
    {Type::dragonGold, "dragonGold", "dragonGold", ofResources, held<&ResourceInfo::dragonGold>, 21},
    {Type::experience, "exp", "exp", lists | bossText | scoutReport, held<&PlayerInfo::exp>, noResource,
     "icon_exp.png", "107509"},
    {Type::power, "power", "", list | bossText | scoutReport, nullptr, noResource, "icon_combat.png",
     "107510"},
    {Type::honor, "honor", "", list, held<&AllianceInfo::accPoint>, noResource, "Contribution_icon.png",
     "115810"},
    {Type::alliancePoint, "alliance_point", "", list, held<&AllianceInfo::alliancepoint>, noResource,
     "Contribution_icon1.png", "115815"},
    {Type::winPoint, "", "winPoint", lists, held<&PlayerInfo::winPoint>, noResource, "icon_liansheng.png",
     "138155"},
    {Type::goods, "goods", "", bossText},
    {Type::general, "general", "general"},
    {Type::equip, "equip", "equip"},
    {Type::soldiers, "", "", 0, nullptr, noResource, "item788.png", "7100088"},
};

// The field is a pointer to a member, used as the projection of the search. The first match wins,
// so a value that several rows share yields the earliest of them.
template <class Value>
const RewardKind* findWith(const Value& value, auto field)
{
    const RewardKind* kind = std::ranges::find(kinds, value, field);
    return kind == std::end(kinds) ? nullptr : kind;
}
} // namespace

// Call this only for a kind that has an amount function: rows such as power and goods have none,
// and the call would go through null.
void RewardKind::takeTotal(int total) const
{
    // The addresses tell whether the amount is one of the four resources that go through asOfNow.
    // Wood's reference is resourceInfo.wood itself, so its total is adjusted; gold lies in
    // PlayerInfo, matches none of them and is stored as it came.
    int& held = amount();
    for (auto resource :
         {&ResourceInfo::wood, &ResourceInfo::food, &ResourceInfo::stone, &ResourceInfo::iron})
        if (&held == &(GlobalData::shared()->resourceInfo.*resource))
            total = asOfNow(resource, total);
    held = total;
}

void takeItem(const ValueDict* item)
{
    const int id = item->getInt("itemId");
    ToolController::getInstance()->addTool(id, asOfNow(id, item->getInt("count")), item->getText("uuid"));
}

const RewardKind* RewardKind::find(int type)
{
    return findWith(type, &RewardKind::type);
}

const RewardKind* RewardKind::find(int type, Way way)
{
    const RewardKind* kind = find(type);
    // A known kind can still give null: general has no ways at all, so it is found by type but not
    // by any way.
    return kind && kind->ways & way ? kind : nullptr;
}

const RewardKind* RewardKind::findByName(std::string_view name)
{
    // Some rows, such as winPoint, have an empty name. Without this test an empty string would
    // find the first of them instead of nothing.
    return name.empty() ? nullptr : findWith(name, &RewardKind::name);
}

const RewardKind* RewardKind::findByEventName(std::string_view name)
{
    return name.empty() ? nullptr : findWith(name, &RewardKind::eventName);
}

std::vector<const RewardKind*> RewardKind::allOf(Way way)
{
    std::vector<const RewardKind*> found;
    // Going through the table in its own order is what gives callers the order of display, so
    // moving a row moves it on the screen too.
    for (const RewardKind& kind : kinds)
        if (kind.ways & way)
            found.push_back(&kind);
    return found;
}
