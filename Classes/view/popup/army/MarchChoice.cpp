/*
 * Handles the choice of soldiers that lives in three maps of TroopsController: tmpBattleData has
 * the chosen counts, tmpFreeData what remains, and freeAtStart what was on offer at the last look.
 * begin empties them and records a fresh offer; followSoldiers later shifts the remainders by what
 * the armies have gained or lost, and dropAbsent must come after it to take back choices that are
 * no longer covered. Rows and popups change counts through choose and show the number it returns.
 */
#include "view/popup/army/MarchChoice.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "controller/ToolController.h"
#include "controller/TroopsController.h"
#include "engine/layout/AnimationManager.h"
#include "model/ArmyInfo.h"
#include "model/EffectId.h"
#include "model/GlobalData.h"
#include "view/popup/items/UseItemStatusView.h"

#include <algorithm>
#include <cfloat>
#include <utility>

namespace MarchChoice
{
static void sortByGrade(std::vector<std::string>& ids)
{
    const auto& army = GlobalData::shared()->armyMap;
    // Equal grades keep the order of armyMap. The ids must be keys of that map, or at() throws.
    std::ranges::stable_sort(ids, std::greater(), [&](const std::string& id) { return army.at(id).grade; });
}

static int countOf(const ArmyInfo& soldiers, Offer offer)
{
    return soldiers.free + (offer == Offer::withMarching ? soldiers.march : 0);
}

std::vector<std::string> begin(Offer offer)
{
    TroopsController* troops = TroopsController::getInstance();
    troops->tmpBattleData.clear();
    troops->tmpFreeData.clear();
    troops->freeAtStart.clear();
    std::vector<std::string> ids;
    for (const auto& [id, soldiers] : GlobalData::shared()->armyMap)
    {
        const int available = countOf(soldiers, offer);
        if (!soldiers.isArmy || available < 1)
            continue;
        troops->tmpFreeData[id] = troops->freeAtStart[id] = available;
        ids.push_back(id);
    }
    sortByGrade(ids);
    return ids;
}

std::vector<std::string> followSoldiers(Offer offer)
{
    TroopsController* troops = TroopsController::getInstance();
    std::vector<std::string> ids;
    for (const auto& [id, soldiers] : GlobalData::shared()->armyMap)
    {
        if (!soldiers.isArmy)
            continue;
        const int now = countOf(soldiers, offer);
        // If 100 were on offer and 70 remain unchosen, a fall to 90 leaves 60. The exchange stores
        // 90 as the new base, so the same loss is not subtracted twice.
        troops->tmpFreeData[id] += now - std::exchange(troops->freeAtStart[id], now);
        // A kind with nobody left is not listed, but its remainder has been corrected above and
        // may now be negative, which dropAbsent looks for.
        if (now != 0)
            ids.push_back(id);
    }
    sortByGrade(ids);
    return ids;
}

void dropAbsent()
{
    for (const auto& [id, left] : TroopsController::getInstance()->tmpFreeData)
        if (left < 0)
            choose(id, getChosen(id) + left, "");
}

int choose(const std::string& soldierId, int count, const std::string& drillUuid)
{
    return TroopsController::getInstance()->updateTmpBattleData(soldierId, count, soldierId, drillUuid);
}

int getChosen(const std::string& soldierId)
{
    const auto& chosen = TroopsController::getInstance()->tmpBattleData;
    // A lookup with find adds no empty entry to the shared map.
    const auto entry = chosen.find(soldierId);
    return entry == chosen.end() ? 0 : entry->second;
}

int getTotal()
{
    int total = 0;
    for (const auto& [id, count] : TroopsController::getInstance()->tmpBattleData)
        total += std::max(count, 0);
    return total;
}

bool isLimited(MarchMethodType marchKind)
{
    return marchKind == MarchMethodType::joinRally || marchKind == MarchMethodType::reinforce;
}

int getCapacity(MarchMethodType marchKind, int limitNum)
{
    const int capacity = TroopsController::getInstance()->getCurCanLoadNums();
    // With a capacity of 5000 and a limit of 1200, a rally gets 1200; for the unlimited kinds
    // limitNum is ignored.
    return isLimited(marchKind) ? std::min(capacity, limitNum) : capacity;
}

void showSizeBonus(CCAniNode* view, CCLabelQJ* capacity, const std::vector<Node*>& offer)
{
    const bool isEnlarged = CCCommonUtils::getEffectValueByNum(EffectId::marchGrowth) > FLT_EPSILON;
    for (Node* node : offer)
        node->setVisible(!isEnlarged);
    if (capacity)
        capacity->setColor(isEnlarged ? Color3B{86, 180, 29} : Color3B{255, 247, 255});
    if (!isEnlarged)
        view->playTimeline("Default Timeline");
}

void openSizeItems()
{
    constexpr int marchSizeStatus = 14;
    ToolController::getInstance()->m_statusItemLists[marchSizeStatus] =
        CCCommonUtils::getTypeArray(marchSizeStatus);
    openPanel(UseItemStatusView::create(marchSizeStatus, localText("101413"), localText("101450")));
}

void showHint(const std::string& text)
{
    CCCommonUtils::flyHint("", "", text, 3, 0, true);
}
} // namespace MarchChoice
