/*
 * Builds a quest from two sources: `parse` takes the fixed part from a table row, and
 * `parseServerDic` then lays the player's progress and rewards over it. That order matters,
 * because `parse` sets num back to 0 and the server's number is converted by the quest's id.
 * `addReward` keeps the rewards sorted as they come in.
 */
#include "model/QuestInfo.h"

#include "controller/LocalController.h"
#include "controller/RewardController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"

namespace
{
constexpr int noTarget = 999999; // what a name shows when the table gives no number

/** The quests about time count in seconds, and are shown in minutes or hours. */
int inShownUnit(const std::string& id, int amount)
{
    const long long number = integerOf(id);
    if (number == 2302301)
        return amount / 60;
    if (number >= 2302302 && number <= 2302309)
        return amount / 3600;
    return amount;
}

// An empty name stays empty instead of becoming ".png", so it can still be tested for.
std::string frameName(const std::string& icon)
{
    return icon.empty() ? icon : icon + ".png";
}
} // namespace

QuestInfo* QuestInfo::create()
{
    return createWith<QuestInfo>(&QuestInfo::init);
}

bool QuestInfo::init()
{
    reward = nullptr;
    currPhase = maxPhase = goLevel = 0;
    return true;
}

void QuestInfo::parse(ValueDict* attributes)
{
    id = attributes->getText("id");
    guide = attributes->getText("guide");
    const int number = attributes->getInt("id");
    // A negative id ends the parse here, with only `id` and `guide` taken.
    if (number < 0)
        return;

    type = attributes->getInt("type");
    go = attributes->getInt("go");
    // For example, 400003 gives level 3 and leaves 400000 in `go`; a `go` of 100000 or less is
    // kept whole.
    goLevel = go > 100000 ? go % 10 : 0; // a building type may carry a level as its last digit
    go -= goLevel;
    gotype = attributes->getInt("gotype");
    type1 = attributes->getInt("type1");
    order1 = attributes->getInt("order1");
    order2 = attributes->getInt("order2");
    icon1 = frameName(attributes->getText("icon1"));
    icon2 = frameName(attributes->getText("icon2"));
    rewardshow = attributes->getText("rewardshow");
    profile = attributes->getInt("profile");
    buildId = attributes->getInt("build_id");
    // The last four digits hold group and step: 2302301 is group 23, step 1.
    groupNo = number / 100 % 100;
    stepNo = number % 100;

    int shownTarget = noTarget;
    if (!attributes->getText("para2").empty())
        shownTarget = para2 = inShownUnit(id, attributes->getInt("para2"));
    description = localText(attributes->getText("target"));
    const std::string nameId = attributes->getText("name");
    name = nameId.empty() ? "" : localText(nameId, {std::to_string(shownTarget)});
    order = attributes->getInt("Order");
    num = 0;
    finishShown = false;
}

void QuestInfo::parseServerDic(ValueDict* task)
{
    if (!task)
        return;
    task->read("state", state);
    // Converted like `para2`, so that progress and target are in one unit.
    if (task->read("num", num))
        num = inShownUnit(id, num);
    task->read("currPhase", currPhase);
    task->read("maxPhase", maxPhase);
    if (!task->has("reward"))
        return;

    // A fresh array replaces the former rewards, so a task sent again does not add to them; a task
    // without the key keeps them.
    ValueArray* sent = task->getArray("reward");
    reward = ValueArray::create();
    for (ValueDict* entry : recordsOf(sent))
    {
        // Ends as the type of the last entry in the server's order, not in the sorted one.
        lastRewardType = entry->getInt("type");
        addReward(entry);
    }
    if (sent)
        sent->clear();
}

// Experience goes to the front and power right behind it, or to the front while there is none.
// Gold, power, experience thus end as experience, power, gold.
void QuestInfo::addReward(ValueDict* entry)
{
    const auto* first = dynamic_cast<ValueDict*>(reward->first());
    switch (entry->getInt("type"))
    {
    case RewardController::experience:
        reward->insert(0, entry);
        break;
    case RewardController::power:
        reward->insert(first && first->getInt("type") == RewardController::experience ? 1 : 0, entry);
        break;
    default:
        reward->add(entry);
    }
}
