/*
 * Fills the valley's slots with buildings or empty places, changes them as the buildings go
 * through their steps, and answers look-ups by key or slot. What stands on a slot hangs under the
 * slot's node by one fixed tag, and a building is also listed by key in m_buildItems, so both must
 * change together. onUpdateInfo fills the slots from the global data, buildings first and empty
 * places after. Later the handlers take a key from a boxed number and replace the node, set it up
 * again where it stands, or only change its time or icon.
 */
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelBatch.h"
#include "Ext/ScalarIn.h"
#include "controller/DragonBuildingController.h"
#include "controller/SoundController.h"
#include "engine/base/BoxedValue.h"
#include "model/GlobalData.h"
#include "scene/dragon/DragonBuild.h"
#include "scene/dragon/DragonBuildBtnsView.h"
#include "scene/dragon/DragonScene.h"

#include <algorithm>

// What stands on the slots, and what becomes of it.

namespace
{
using Valley = DragonBuildingController;

// Both placing methods add under this tag and buildingAt looks for it, so a slot may hold one such
// child at a time.
constexpr int nodeTag = 1;

// The last three digits of a key are its slot, so 11001 stands on slot 1. A bare slot such as 17
// comes back unchanged.
int slotOf(int buildKey)
{
    return buildKey % 1000;
}

/** The key of a building that there still is, or 0. */
int keyIn(RefObject* object)
{
    // The record is looked up anew, so news of a building that has gone becomes 0, which the
    // callers take as nothing to do.
    const FunBuildInfo* building = Valley::findBuilding(numberIn(object));
    return building ? building->itemId : 0;
}

/** Buildings and their large places; the others are for fields. */
bool isInner(int slot)
{
    // Slots 0 to 16 and 52 to 54 are inner, which leaves 17 to 51 and 55 to 58 for fields.
    return slot <= 16 || (slot >= 52 && slot <= 54);
}
} // namespace

// Slots

Node* DragonScene::slotNode(int slot) const
{
    // The range check lets callers pass -1 for "no slot" and get null.
    return slot >= 0 && slot < slotCount ? m_slots[slot].getObject() : nullptr;
}

// Gives an empty place as well as a building, since both are DragonBuild nodes. Who needs to tell
// them apart must ask isEmptyPlace.
DragonBuild* DragonScene::buildingAt(int slot) const
{
    const Node* place = slotNode(slot);
    return place ? dynamic_cast<DragonBuild*>(place->getChildByTag(nodeTag)) : nullptr;
}

DragonBuild* DragonScene::nodeOf(int buildKey) const
{
    // Looking up with [] would add a null entry for an unknown key, and onOpenNewBuild walks over
    // these entries without a null check.
    const auto found = m_buildItems.find(buildKey);
    return found == m_buildItems.end() ? nullptr : found->second;
}

DragonBuild* DragonScene::find(int keyOrSlot) const
{
    // 11001 is looked up as a key and 16 as a slot. Empty places are not in m_buildItems, so only
    // their slot leads to them.
    return keyOrSlot > 1000 ? nodeOf(keyOrSlot) : buildingAt(keyOrSlot);
}

BuildNode* DragonScene::nodeOnSlot(int slot) const
{
    return buildingAt(slot);
}

BuildNode* DragonScene::nodeOfBuilding(int buildKey) const
{
    return nodeOf(buildKey);
}

void DragonScene::onUpdateInfo()
{
    for (auto& [key, building] : GlobalData::shared()->dragonBuildingMap)
    {
        if (key < 1 || building.state == FunBuildInfo::unset || slotOf(key) >= slotCount)
            continue;
        // The loop holds a reference, so the raised level is written into the global data before
        // the node is made from the key.
        building.level = std::max(building.level, 1);
        placeBuilding(key);
    }
    for (int slot = 0; slot < slotCount; ++slot)
    {
        // This has to follow the buildings: a slot node that still has no child is a free place.
        if (m_slots[slot] && m_slots[slot]->getChildrenCount() == 0)
            placeTile(slot);
    }
}

// Removes nothing, so the slot must be empty beforehand. If no node can be made, the slot stays
// without a child.
void DragonScene::placeBuilding(int buildKey)
{
    Node* place = slotNode(slotOf(buildKey));
    DragonBuild* building = place ? DragonBuild::create(buildKey, m_nameBatchNode) : nullptr;
    if (!building)
        return;
    place->addChild(building, 0, nodeTag);
    settleBuilding(building, buildKey);
}

/** Gives the building's pictures their places in the valley's layers. */
void DragonScene::settleBuilding(DragonBuild* building, int buildKey)
{
    const int slot = slotOf(buildKey);
    Node* place = slotNode(slot);
    const int z = place->getZOrder();
    place->setContentSize(
        {static_cast<float>(building->m_mainNodeW), static_cast<float>(building->m_mainNodeH)});
    // The map holds a bare pointer, while the slot's node keeps the building alive as its child.
    // The entry must therefore go whenever the child goes.
    m_buildItems[buildKey] = building;
    // A smaller number wins the tap in buildingUnder: z 40 gives 960 and beats z 12 with 988, so
    // the one drawn in front is hit.
    building->m_touchPriority = 1000 - z;
    building->setNamePos(static_cast<int>(place->getPositionX()), static_cast<int>(place->getPositionY()),
                         m_effectLayer, m_bubbleLayer, m_slotBatchNodes[slot], z, nullptr);
}

// A tile is made from its bare slot number and left out of m_buildItems, so nodeOf does not find
// it.
void DragonScene::placeTile(int slot)
{
    Node* place = slotNode(slot);
    DragonBuild* tile = place ? DragonBuild::create(slot, m_nameBatchNode) : nullptr;
    if (!tile)
        return;
    const int z = place->getZOrder();
    place->addChild(tile, 0, nodeTag);
    place->setContentSize({static_cast<float>(tile->m_mainNodeW), static_cast<float>(tile->m_mainNodeH)});
    tile->m_touchPriority = 1000 - z;
    tile->setTileBatch(static_cast<int>(place->getPositionX()), static_cast<int>(place->getPositionY()),
                       m_slotBatchNodes[slot], z);
}

void DragonScene::clearSlot(int slot)
{
    // Entries go by slot, whatever their key, and before the children are removed, so that no
    // pointer to a removed node stays in the map.
    std::erase_if(m_buildItems, [slot](const auto& entry) { return slotOf(entry.first) == slot; });
    // The building is told while it still hangs in its slot. It was also given layers outside the
    // slot, which removeAllChildren does not reach.
    if (DragonBuild* building = buildingAt(slot))
        building->onBuildDelete();
    if (Node* place = slotNode(slot))
        place->removeAllChildren();
}

// The steps of a building

void DragonScene::onCreateBuild(int buildKey)
{
    // Keeps the node that stands there, a tile perhaps, and sets it up under the new key, whereas
    // onUpgradeNewBuild makes a new one.
    DragonBuild* building = buildingAt(slotOf(buildKey));
    if (building && building->initDragonBuild(buildKey, m_nameBatchNode))
        settleBuilding(building, buildKey);
}

void DragonScene::onUpgradeNewBuild(int buildKey)
{
    clearSlot(slotOf(buildKey));
    placeBuilding(buildKey);
}

// What the tick of the buildings tells

void DragonScene::onGetInitDirChange(RefObject* key)
{
    if (const int building = keyIn(key))
        onCreateBuild(building);
}

void DragonScene::onGetBuildInitEnd(RefObject* key)
{
    const int building = keyIn(key);
    if (!building)
        return;
    onCreateBuild(building);
    showBuildBtns(building);
    if (slotOf(building) <= 16)
        checkTileGlow(nullptr);
}

void DragonScene::onGetBuildChangeEnd(RefObject* key)
{
    const int building = keyIn(key);
    if (!building)
        return;
    // The order matters: this call comes while the old node still stands, and onResetBuild comes
    // once the new one has taken its place.
    onOpenBuildEnd(building);
    onUpgradeNewBuild(building);
    onResetBuild(building);
}

void DragonScene::onGetBuildUpingEndEnd(RefObject* key)
{
    const int building = keyIn(key);
    if (!building)
        return;
    onUpgradeNewBuild(building);
    onResetBuild(building);
}

/** It was never built, or is gone: its place is free again. */
void DragonScene::onGetBuildCreateErr(RefObject* key)
{
    // The plain number is read here because the record may be gone already. keyIn would then give
    // 0, and slot 0 would be cleared instead.
    const int building = numberIn(key);
    clearSlot(slotOf(building));
    placeTile(slotOf(building));
    // A record left behind would make onUpdateInfo place the building again.
    GlobalData::shared()->dragonBuildingMap.erase(building);
}

void DragonScene::onGetBuildUpingErrEnd(RefObject* key)
{
    if (DragonBuild* building = nodeOf(keyIn(key)))
        building->setTime(0, false);
}

void DragonScene::onGetBuildNormalErrEnd(RefObject* key)
{
    if (DragonBuild* building = nodeOf(keyIn(key)))
        building->setTime(0, true);
}

void DragonScene::onGetBuildCancelOthEnd(RefObject* key)
{
    onGetBuildNormalErrEnd(key);
}

void DragonScene::onGetBuildCanShowState(RefObject* key)
{
    if (DragonBuild* building = nodeOf(keyIn(key)))
        building->canShowState();
}

/** Renewed log-in data have brought it. */
bool DragonScene::isMissing(int buildKey) const
{
    // Until the buildings are ready, a key without a node does not count as missing.
    return m_buildingsReady && buildKey != 0 && !nodeOf(buildKey);
}

void DragonScene::onGetBuildSetTime(RefObject* key)
{
    const int building = keyIn(key);
    // isMissing is false for 0, so the record behind the second test exists.
    if (isMissing(building) && Valley::findBuilding(building)->state != FunBuildInfo::withoutNode)
        onUpgradeNewBuild(building);
    // Looked up after the possible rebuild, so a new node gets the time too. It is the time left:
    // updateTime 5000 at world time 4400 gives 600.
    if (DragonBuild* node = nodeOf(building))
        node->setTime(static_cast<int>(Valley::findBuilding(building)->updateTime - worldTime()), false);
}

void DragonScene::onGetBuildNormalIng(RefObject* object)
{
    const int key = keyIn(object);
    // onUpgradeNewBuild removes the node this points to, so the pointer must not be used after
    // that call.
    DragonBuild* building = nodeOf(key);
    // Work that was refused, or ended while nobody looked.
    if (isMissing(key) || (building && building->showsWork()))
        onUpgradeNewBuild(key);
    else if (building)
        building->onUpdateUpIcon();
}

void DragonScene::onOpenNewBuild(RefObject* /*unused*/)
{
    for (const auto& [key, building] : m_buildItems)
    {
        if (Valley::findBuilding(key))
            building->onOpenLock();
    }
}

// The ring

void DragonScene::onShowBtnsView(int x, int y, int buildKey)
{
    SoundController::sharedSound()->playEffects("city_building");
    m_buildBtnsView->setPosition(static_cast<float>(x), static_cast<float>(y));
    m_buildBtnsView->onShow(buildKey);
}

// Look-ups

int DragonScene::findCanBuildTile(int slot)
{
    // The wanted slot is taken if it is free, without a look at its lock. Otherwise the lowest
    // open and free slot of the same sort is given: for a taken field slot 20 the search in effect
    // starts at 17.
    if (slot < 0 || slot >= slotCount)
        return -1;
    const auto isFree = [this](int place)
    {
        const DragonBuild* tile = buildingAt(place);
        return tile && tile->isEmptyPlace();
    };
    if (isFree(slot))
        return slot;
    const auto& tiles = Valley::getInstance()->m_tiles;
    for (int other = 0; other < slotCount; ++other)
    {
        const auto tile = tiles.find(other);
        // A slot without a tile record counts as closed.
        const bool isOpen =
            tile != tiles.end() && tile->second.state != TileInfo::locked && tile->second.hide != 1;
        if (isInner(other) == isInner(slot) && isOpen && isFree(other))
            return other;
    }
    return -1;
}

Node* DragonScene::getBuildById(int typeOrSlot)
{
    if (m_buildItems.empty())
        return nullptr;
    Node* found = nodeOf(Valley::getInstance()->getMaxLvBuildByType(typeOrSlot));
    const bool isSlot = typeOrSlot < slotCount - 1;
    // Falls back to the slot only if no building is recorded there, which makes the result an
    // empty place.
    if (!found && isSlot && Valley::getInstance()->getBuildIdByPos(typeOrSlot) == 0)
        found = buildingAt(typeOrSlot);
    // A look-up that finds nothing leaves the camera free. After a hit, getBuildNameById gives
    // null for as long as this lock holds.
    if (found)
        setUnMoveScence(true);
    return found;
}

Node* DragonScene::getBuildNameById(int type, const std::string& name)
{
    if (getUnMoveScence())
        return nullptr;
    for (const char* button : {"up", "detail", "soldier", "science", "forge"})
    {
        if (name == button)
            return m_buildBtnsView->getGuideNode(name);
    }
    if (name != "cd" && name != "troop" && name != "collect")
        return nullptr;
    DragonBuild* building = nodeOf(Valley::getInstance()->getMaxLvBuildByType(type));
    Node* button = building ? building->getGuideNode(name) : nullptr;
    // Only "cd" has a second chance: if the building shows no such button, the ring is asked. A
    // missing "troop" or "collect" stays null.
    return button || name != "cd" ? button : m_buildBtnsView->getGuideNode(name);
}
