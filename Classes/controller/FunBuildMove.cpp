/*
 * Swaps what stands on two positions, either of which may be empty. The player's picks gather in
 * m_movePositions, StartMoveBuild sends them once there are two, and EndMoveBuild changes the
 * records only after the server has agreed. A building's key is made from its type and position,
 * so a move gives it a new key, and the building map, the records of the next levels and the work
 * queues have to follow together. Views learn of each step through notices.
 */
#include "controller/FunBuildController.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Net/Refusal.h"
#include "Net/command/GroundCommands.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "controller/ToolController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "view/popup/city/MoveBuildView.h"
#include "view/popup/hud/UIComponent.h"

// Moving a building to another position.

static BoxedText* asText(int number)
{
    return BoxedText::create(std::to_string(number));
}

void FunBuildController::OpenMoveBuild()
{
    m_moveMode = true;
    // No position is chosen yet, which -1 stands for; SetMoveBuildPos sends the same notice with a
    // real one.
    post(moveBuild, asText(-1));
}

void FunBuildController::SetMoveBuildPos(int pos)
{
    m_movePositions.push_back(pos);
    if (m_movePositions.size() == 2)
        PopupViewController::getInstance()->addPopupView(MoveBuildView::create());
    post(moveBuild, asText(pos));
}

void FunBuildController::CancelLastSetPos()
{
    // Only the second pick can be taken back; to drop the first, the whole move is cancelled.
    if (m_movePositions.size() != 2)
        return;
    const int last = m_movePositions.back();
    m_movePositions.pop_back();
    post(cancelLastMoveBuild, asText(last));
}

void FunBuildController::CancelMoveBuild()
{
    m_moveMode = false;
    m_movePositions.clear();
    post(cancelMoveBuild);
}

void FunBuildController::StartMoveBuild(int gold)
{
    // The first pick is where the move starts and the second is where it goes.
    if (m_movePositions.size() == 2)
        (new FunBuildMove(m_movePositions[0], m_movePositions[1], gold))->sendAndRelease();
}

namespace
{
// The key of one building before and after the swap. The maps, the queues and the final notice are
// all updated from it.
struct Move
{
    int oldKey = 0; // 0 for an empty position
    int newKey = 0;
};
} // namespace

static int findKeyOn(const std::map<int, FunBuildInfo>& records, int position)
{
    // The map is sorted by key, so a position can only be found by going through the records.
    for (const auto& [key, building] : records)
        if (building.pos == position)
            return key;
    return 0;
}

static Move moveBuildingTo(std::map<int, FunBuildInfo>& records, int position, int oldKey)
{
    if (oldKey == 0)
        return {};
    FunBuildInfo& building = records.at(oldKey);
    // Changes the record but not the key it is filed under; changeKeys does that afterwards.
    building.pos = position;
    building.itemId = FunBuildController::getBuildKey(building.type, position);
    return {oldKey, building.itemId};
}

/** Both are taken out before one comes back: two buildings of a type change keys. */
static void changeKeys(std::map<int, FunBuildInfo>& records, const Move& one, const Move& other)
{
    auto first = records.extract(one.oldKey);
    auto second = records.extract(other.oldKey);
    if (first)
        first.key() = one.newKey;
    if (second)
        second.key() = other.newKey;
    // Inserting an empty node does nothing, so an empty position, or a building without a next
    // level record, needs no case of its own.
    records.insert(std::move(first));
    records.insert(std::move(second));
}

void FunBuildController::EndMoveBuild(ValueDict* params, int from, int to)
{
    if (showsRefusal(params))
    {
        UIComponent::getInstance()->onCancelMoveBuild();
        return;
    }
    constexpr int moveItem = 200032;
    // The reply brings the new stock of the item, not the number used, so it replaces the old
    // count.
    if (params->has("count"))
        ToolController::getInstance()->getToolInfoById(moveItem).setCNT(params->getInt("count"));
    int gold = 0;
    if (params->read("remainGold", gold))
        UIComponent::getInstance()->updateGold(gold);
    swapPositions(from, to);
    UIComponent::getInstance()->onCancelMoveBuild();
}

void FunBuildController::swapPositions(int from, int to)
{
    swapSlots(GlobalData::shared()->buildingMap, m_nextLevels, from, to);
}

void FunBuildController::swapSlots(std::map<int, FunBuildInfo>& records,
                                   std::map<int, FunBuildInfo>& nextLevels, int from, int to)
{
    if (from == to)
        return;
    // Both keys are looked up before anything moves; once the first building had taken the other
    // position, a search there could find the wrong one.
    const int keys[] = {findKeyOn(records, from), findKeyOn(records, to)};
    auto* queues = QueueController::getInstance();
    // Queues are found by the old keys, so this too must come before the records change.
    const int qids[] = {keys[0] > 0 ? queues->getQueueQidByKey(std::to_string(keys[0])) : 0,
                        keys[1] > 0 ? queues->getQueueQidByKey(std::to_string(keys[1])) : 0};
    const Move moves[] = {moveBuildingTo(records, to, keys[0]), moveBuildingTo(records, from, keys[1])};
    changeKeys(records, moves[0], moves[1]);
    // What the work on them will bring goes along.
    changeKeys(nextLevels, moves[0], moves[1]);
    for (int i = 0; i < 2; ++i)
        if (qids[i] > 0)
            GlobalData::shared()->queueMap[qids[i]].key = std::to_string(moves[i].newKey);

    ValueDict* moved = ValueDict::create();
    // Number 1 is the building that left "pos1" and now stands on "pos2", number 2 the other way
    // round. Both of its keys are 0 when the position was empty.
    moved->set("oldBuild1", asText(moves[0].oldKey));
    moved->set("oldBuild2", asText(moves[1].oldKey));
    moved->set("newBuild1", asText(moves[0].newKey));
    moved->set("newBuild2", asText(moves[1].newKey));
    moved->set("pos1", asText(from));
    moved->set("pos2", asText(to));
    post(finishMoveBuild, moved);
}
