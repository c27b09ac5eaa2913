/*
 * Sends the player's research requests and takes the replies over into the shared game data. A
 * timed research starts with retResearchScience, which notes the finish time and the queue, and
 * ends with retFinishScience; a direct one has the single reply of retDirResearchScience. Both
 * endings meet in applyNewLevel, which replaces the research's values, adds the gain to the
 * running effect totals and then posts notices. Because the totals are raised by differences, a
 * reply must be applied once and the old value read before it is overwritten.
 */
#include "controller/ScienceController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/NumberLists.h"
#include "Ext/OnlyOne.h"
#include "Net/Refusal.h"
#include "Net/command/ScienceCommands.h"
#include "controller/ArmyController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "engine/base/BoxedValue.h"
#include "model/EffectId.h"
#include "model/GlobalData.h"
#include "model/PaidAhead.h"

#include <algorithm>

// The player's own research.

static OnlyOne<ScienceController> instance;

ScienceController::ScienceController()
{
    for (const ValueDict* type : rowsOf("scienceType"))
        m_scienceTypes.push_back(type->getInt("id"));
    // Sorted by id, so the order of the types does not depend on the order of the configuration
    // rows.
    std::ranges::sort(m_scienceTypes);
    loadAllianceSciences();
}

ScienceController* ScienceController::getInstance()
{
    return instance.get([] { return new ScienceController; });
}

void ScienceController::purgeData()
{
    instance.end();
}

int ScienceController::getScienceLevel(int scienceId)
{
    const auto& tree = GlobalData::shared()->scienceInfo.itemMap;
    // Looked up with find, since indexing would add an entry for a science that was merely asked
    // about. An unknown one counts as level 0.
    const auto research = tree.find(scienceId);
    return research == tree.end() ? 0 : research->second.level;
}

void ScienceController::updateSciencePower(int power)
{
    // Zero or less leaves the power as it is and posts nothing. applyNewLevel can therefore pass
    // the value on without a test of its own.
    if (power <= 0)
        return;
    player().sciencePower = power;
    post(ArmyController::collectSoldierAddPower);
    post(powerAdd);
}

// Requests

bool ScienceController::startResearchScience(int scienceId, int gold)
{
    (new ScienceResearchCommand(scienceId, gold))->sendAndRelease();
    // True says that the command was sent. Whether the research started is known only when
    // retResearchScience gets the reply.
    return true;
}

bool ScienceController::startDirResearchScience(int scienceId)
{
    (new ScienceDirectlyCommand(scienceId))->sendAndRelease();
    return true;
}

bool ScienceController::startFinishScience(int scienceId, const std::string& queueUuid)
{
    (new ScienceResearchFinishCommand(scienceId, queueUuid))->sendAndRelease();
    return true;
}

bool ScienceController::costCD(int queueKey, const std::string& itemId)
{
    constexpr int fromResearch = 4;
    return QueueController::getInstance()->speedUpWithItem(queueKey, itemId, fromResearch);
}

// Replies

void ScienceController::retResearchScience(ValueDict* params)
{
    if (showsRefusal(params))
        return;
    GlobalData* global = GlobalData::shared();
    ValueDict* queue = params->dict("queue");
    const ValueDict* job = queue->dict("itemObj");
    if (job->has("itemId"))
    {
        // The division by 1000 drops the last three digits, so anything below 1000 gives 0. Such
        // an end is stored as plain 0 and not shifted by changeTime, which could turn it into a
        // time that looks real.
        const long end = queue->getLong("updateTime") / 1000;
        global->scienceInfo.itemMap[job->getInt("itemId")].finishTime =
            end > 0 ? global->changeTime(end) : static_cast<double>(end);
    }
    if (params->getDict("queue"))
        QueueController::getInstance()->addQueueInfo(queue, 0);
    takeGold(params, "gold");
    global->resourceInfo.setResourceData(params->dict("resource"));
    post(cellState);
}

void ScienceController::retDirResearchScience(ValueDict* params)
{
    if (!showsRefusal(params))
        applyNewLevel(params, true);
}

void ScienceController::retFinishScience(ValueDict* params)
{
    // An error ends this one silently, while the two replies above pass theirs to showsRefusal.
    if (!params->has("errorCode"))
        applyNewLevel(params, false);
}

static void takeDirectCost(const ValueDict* params)
{
    if (params->has("resource"))
    {
        const ValueDict* left = params->dict("resource");
        ResourceInfo& owned = GlobalData::shared()->resourceInfo;
        // Food, iron, wood and stone go through asOfNow, the same four as in
        // RewardKind::takeTotal; silver is stored as the server sent it.
        owned.food = asOfNow(&ResourceInfo::food, left->getInt("food"));
        owned.silver = left->getInt("silver");
        owned.iron = asOfNow(&ResourceInfo::iron, left->getInt("iron"));
        owned.wood = asOfNow(&ResourceInfo::wood, left->getInt("wood"));
        owned.stone = asOfNow(&ResourceInfo::stone, left->getInt("stone"));
        post(ResourceInfo::resourcesUpdate);
    }
    takeGold(params, "gold");
}

/** What a stronger wall gains is whole, as far as the wall holds it. */
static void raiseCityDefence(int gain, float bonus)
{
    const FunBuildInfo* wall =
        FunBuildController::getInstance()->getFunbuildById_2(FunBuildController::wallKey);
    // The wall's own value and the bonus make the limit, and without a wall the bonus alone does.
    // With a wall of 1000, a bonus of 50 and a gain of 20, a defence of 1000 becomes 1020, but
    // 1040 stops at 1050.
    const auto most = static_cast<int>(static_cast<float>(wall ? wall->para2 : 0) + bonus);
    int& defence = GlobalData::shared()->cityDefenceValue;
    defence = std::min(defence + gain, most);
}

/** Of a research's values only the first one counts, for all of its effects. */
static void raiseEffects(const ScienceItemInfo& research, int oldValue)
{
    const std::vector<int> values = numbersOf(research.para2, "|");
    // Trap and army researches, and those without a value, leave the totals untouched.
    if (research.para1 == "trap" || research.para1 == "army" || values.empty())
        return;
    // The totals already contain the old value, so only the difference is added. If it was 10 and
    // para2 is now "15|20" with para1 "3|7", effects 3 and 7 each gain 5, and the 20 is not used.
    const int gain = values.front() - oldValue;
    for (const int effect : numbersOf(research.para1, "|"))
    {
        if (effect <= 0)
            continue;
        float& total = GlobalData::shared()->effectValues[effect];
        total += static_cast<float>(gain);
        // The total passed as the bonus already contains this gain, so the limit rises before the
        // defence is raised against it.
        if (effect == EffectId::wallDefence)
            raiseCityDefence(gain, total);
    }
}

void ScienceController::applyNewLevel(ValueDict* params, bool isDirect)
{
    if (!params->has("itemId"))
        return;
    const int id = params->getInt("itemId");
    ScienceItemInfo& research = GlobalData::shared()->scienceInfo.itemMap[id];
    // Must be read before para2 is replaced below; afterwards the old value would be lost and
    // raiseEffects would find no gain.
    const int oldValue = wholeOf(research.para2);
    params->read("level", research.level);
    params->read("time_research", research.researchTime);
    params->read("para1", research.para1);
    params->read("para2", research.para2);
    params->read("nextPara2", research.nextPara2);
    params->read("research_need", research.researchNeed);
    params->read("building_condition", research.buildingCondition);
    params->read("max_lv", research.maxLevel);
    // The research is done, so the finish time that retResearchScience stored is cleared.
    research.finishTime = 0;

    // Only a direct research is paid for in this reply; the cost of a timed one was taken over
    // when it started.
    if (isDirect)
        takeDirectCost(params);
    updateSciencePower(params->getInt("sciencePower"));
    raiseEffects(research, oldValue);
    // Posted after level, costs, power and effects are all in place, so observers can read any of
    // them.
    post(researchFinish, id);
    if (!isDirect)
        post(cellState);
    const std::string name = CCCommonUtils::getNameById(std::to_string(id));
    CCCommonUtils::flyHint("science_icon.png", localText("121984"),
                           localText("121985", {name, std::to_string(research.level)}), 3, 0, true);
}
