/*
 * Fills the city with its buildings and empty tiles and keeps them in step with GlobalData's
 * building map. A building key holds its slot in the last three digits, and the slot picks the
 * parent node, the child's tag and the batch the pictures go to. buildingCallBack makes the
 * batches first, then has onUpdateInfo put up buildings and, on slots left childless, tiles. Later
 * changes pass through clearSlot, placeBuilding and placeTile, or reuse the node in onCreateBuild.
 * m_buildItems finds buildings by key and holds no tiles. The wall has its own batches and comes
 * up through wallCallBack.
 */
#include "Ext/CCBatchNode.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelBatch.h"
#include "Ext/NumberLists.h"
#include "Net/command/AllianceTerritoryCommands.h"
#include "Net/command/InitCommand.h"
#include "Net/command/StaminaCommands.h"
#include "controller/FunBuildController.h"
#include "controller/GameController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/QuestController.h"
#include "controller/WorldController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/Log.h"
#include "engine/base/ValueDict.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/draw/Texture.h"
#include "model/GlobalData.h"
#include "scene/cropscene/EagleCCB.h"
#include "scene/cropscene/ElevatorCCB.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/OpenDoorCCB.h"
#include "scene/cropscene/Ship.h"
#include "scene/cropscene/TalkNoticeCell.h"
#include "scene/cropscene/WallBuild.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/store/ToolCreateView.h"
#include "view/shapes/Particles.h"

#include <algorithm>
#include <utility>

namespace
{
// Lets showAnniversaryMark find and remove the mark of an earlier call.
constexpr int tagOfMark = 1000;
// Just under 200, the lowest z in batchOrders, so buildings without a batch of their own draw
// beneath those that have one.
constexpr int commonBatchZ = 199;

/** The front rows draw over the others, so each has its own batch. The first three slots share one. */
constexpr std::pair<int, int> batchOrders[] = {
    {6, 701},  {7, 600},  {8, 900},  {9, 700},   {10, 1000}, {11, 800},   {12, 200},  {13, 400},
    {14, 300}, {15, 500}, {16, 310}, {52, 1010}, {53, 1008}, {100, 1009}, {101, 702}, {0, 1500}};

/** Rows of tiles that stand for each other when one is taken. */
constexpr std::pair<int, int> tileRows[] = {{9, 13}, {26, 30}};

// Key 407012 gives slot 12. A bare slot number below 1000 comes back unchanged, which lets
// placeTile use the slot itself as a key.
int slotOf(int buildKey)
{
    return buildKey % 1000;
}

/** A batch for the pictures of this frame's sheet. */
CCBatchNode* addBatch(Node* layer, int z, const char* frame = nullptr)
{
    // The frame serves only to load its texture and set it smooth; the batch is created without
    // it, so callers that name no frame get the same kind of batch.
    if (frame)
        CCLoadSprite::loadResource(frame)->getTexture()->setSmooth(true);
    CCBatchNode* batch = CCBatchNode::create();
    layer->addChild(batch, z);
    return batch;
}

// The pointer is not kept here, so the command's lifetime is left to sendAndRelease.
template <class Command>
void ask()
{
    (new Command)->sendAndRelease();
}
} // namespace

// The requests and the log entry go out before the check below, so they are sent even when the
// scene has been left or the log-in data is not complete; in those cases nothing is built.
void ImperialScene::buildingCallBack(RefObject* /*unused*/)
{
    ask<StaminaAllianceHelpShowCommand>();
    ask<AllianceTerritoryTaxRwdCmd>();
    ask<AllianceTilesGetAllCmd>();
    ask<LogInitEndCmd>();
    GameController::getInstance()->setLoadingLog("ImperialScene", "buildingCallBack");
    GlobalData* global = GlobalData::shared();
    if (m_exited || !global->initFinished)
        return;
    GuideController::share()->openSciencePanel();

    // Must come before onUpdateInfo, because settleBuilding and placeTile hand these batches to
    // the buildings they put up.
    createBuildingBatches();
    onUpdateInfo();
    checkTileGlow(nullptr);
    initMc2();
    // Raised when the buildings and tiles already stand, and before the tick that is called by
    // hand on the next line.
    m_buildingsReady = true;
    onEnterFrame(0);
    initBigTile();
    initSpeBuild();
    getFriendsData(); // the brotherhood's building hears of them
    onOpenNewBuild();

    // The soldiers' batch is bound to the texture of this one frame, so the frame has to be loaded
    // first.
    SpriteFrame* soldier = CCLoadSprite::loadResource("a010_0_N_attack_0.png");
    m_soldierBatchNode = SpriteBatch::createWithTexture(soldier->getTexture());
    m_touchLayer->addChild(m_soldierBatchNode, 1999);
    hideCommander(nullptr);
    refreshCommandAvataor(nullptr);
    createCityZombie();
    if (global->hudCreated)
        UIComponent::getInstance()->updateBuildState(true, 0);
    moveToStart();
    for (int i = 0; i < 3; ++i)
    {
        m_talkCells[i] = TalkNoticeCell::create(i);
        // A cell that could not be created leaves a null in m_talkCells, so users of the array
        // have to check its entries.
        if (!m_talkCells[i])
            continue;
        m_talkCells[i]->setVisible(false);
        m_btnLayer->addChild(m_talkCells[i], -1);
    }
    getScienceData();
    if (m_failEffectNode)
    {
        // An end time equal to now counts as over and the fire is taken away. While it still
        // burns, the effect is added only to an empty node, so it cannot be doubled.
        if (global->cityFireEndTime <= WorldController::getInstance()->getTime())
            m_failEffectNode->removeAllChildren();
        else if (m_failEffectNode->getChildrenCount() == 0)
            addDefenseFailEffect();
    }
    goToWantedBuilding();
    if (!global->openedFunctionKey.empty())
        openBigTileFunction(nullptr); // it came while the player was elsewhere
    GameController::getInstance()->enableQueryHistoryPurchase();
    if (global->cityBuildSwitch)
    {
        if (global->isXiaoMiPlatForm())
            return;
        showAnniversaryMark();
    }
    // A tile that waits to be opened goes first; the alliance ship comes only when none waits and
    // the player is in an alliance.
    if (FunBuildController::getInstance()->getDelayOpenTileID() != 0)
        FunBuildController::getInstance()->startDelayOpenTile();
    else if (global->playerInfo.isInAlliance())
        addAllianceShip(true);
}

void ImperialScene::createBuildingBatches()
{
    m_buildBatchNode = addBatch(m_touchLayer, commonBatchZ, "pic400000_2.png");
    m_flagWaveNode = Node::create();
    m_touchLayer->addChild(m_flagWaveNode, 210);
    // Slots missing from this table and from the front three get no entry, and settleBuilding then
    // falls back to the common batch.
    for (const auto& [slot, z] : batchOrders)
        m_slotBatchNodes[slot] = addBatch(m_touchLayer, z);
    // At 1999 it lies above the slot batches from the table, whose highest z is 1500.
    CCBatchNode* front = addBatch(m_touchLayer, 1999);
    for (const int slot : {1, 2, 3})
        m_slotBatchNodes[slot] = front;
    m_cargoBatchNode = addBatch(m_touchLayer, 250, "pichuochuan_01.png");
    m_cargoGlowBatchNode = addBatch(m_touchLayer, 1997, "pichuochuanGlow.png");
    m_cargoGlowBatchNode->setBlendFunc({1, 1});

    if (Node* eagle = EagleCCB::create())
    {
        eagle->setPosition(3000, 3000);
        m_touchLayer->addChild(eagle, 2500);
    }
    // Made once: a later call finds m_elevator set and leaves it alone. The host node is moved to
    // its parent's origin, so the elevator's offset of 12 counts from there.
    if (!m_elevator && m_macheNode)
    {
        m_elevator = ElevatorCCB::create();
        if (m_elevator)
        {
            m_elevator->setPosition(12, 0);
            m_macheNode->setPosition(0, 0);
            m_macheNode->addChild(m_elevator);
        }
    }
    m_openDoor = OpenDoorCCB::create();
    m_openDoor->setPosition(2854, 1082);
    m_touchLayer->addChild(m_openDoor, 2409);
}

void ImperialScene::wallCallBack(RefObject* /*unused*/)
{
    GameController::getInstance()->setLoadingLog("ImperialScene", "wallCallBack");
    // The same gate as in buildingCallBack: no wall for a scene that has been left or before the
    // log-in data is complete.
    if (m_exited || !GlobalData::shared()->initFinished)
        return;
    // The two batches enclose the buildings: 100 lies below the common batch at 199, and 1998
    // above the table's highest z of 1500. Both must exist before placeWall, which passes them on.
    m_wallBatchNode = addBatch(m_touchLayer, 100);
    m_wallPartBatchNode = addBatch(m_touchLayer, 1998);
    placeWall();
}

void ImperialScene::placeWall()
{
    // Runs again after a wall upgrade and replaces m_wallBuild, so the caller has to detach the
    // former wall first.
    m_wallBuild = WallBuild::create();
    if (!m_wallBuild || !m_wallNode)
        return;
    m_wallBuild->setNamePos(static_cast<int>(m_wallNode->getPositionX()),
                            static_cast<int>(m_wallNode->getPositionY()), m_effectLayer, m_wallBatchNode,
                            m_wallPartBatchNode, 0);
    m_wallNode->addChild(m_wallBuild);
}

// The first view of a visit

void ImperialScene::moveToStart()
{
    auto* buildings = FunBuildController::getInstance();
    GuideController* guide = GuideController::share();
    // The scale and isFirst both depend on m_cityEntered as it was before this visit, so they are
    // worked out before the exchange below sets it. On an HD screen the first entry gives 1.2 and
    // a later one 0.7, unless it is the port view; other screens get 0.7.
    const bool isPort = isPortView();
    const float scale = isHD() && (isPort || !buildings->m_cityEntered) ? 1.2f : 0.7f;
    const bool isFirst = !buildings->m_cityEntered && guide->isFirstGuide();
    m_targetX = 2952;
    m_targetY = 1250;
    // The exchange returns the old value, so this branch is for every visit but the first and
    // marks the city as entered in either case.
    if (std::exchange(buildings->m_cityEntered, true))
    {
        startGuide(0);
        // At this step the view goes to the guide board and its ship instead of the usual starting
        // place.
        if (guide->isInTutorial() && guide->getCurrentId() == "3400068")
        {
            onMoveToPos(2796, 2698, 2, 0, scale, false);
            m_guideBoard = CCBLoadFile("GuideShow/GuideBoard", m_touchLayer, nullptr);
            if (m_guideBoard)
            {
                m_guideBoard->setZOrder(1999);
                Ship* ship = Ship::create(southEast);
                ship->setPosition(3067, 2861);
                m_guideBoard->addChild(ship);
            }
        }
        else if (isPort || guide->isInTutorial()) // else it stands where the player has left it
        {
            onMoveToPos(2952, 1250, 2, 0, scale, true);
        }
    }
    else
    {
        // The opening battle needs an unentered city, a player in the first guide and no debug
        // switch to skip it. The view jumps there with no duration, so it is in place when the
        // battle starts.
        if (isFirst && !LocalController::shared()->getDebugConfig()->skip_begin)
        {
            onMoveToPos(2952, 1250, 0, 0, 1.2f, false);
            onPlayBattle();
        }
        else
        {
            onMoveToPos(2952, 1250, 2, 0, scale, true);
        }
        startGuide(0);
    }
    QuestController* quests = QuestController::getInstance();
    // The quest pressed before coming here is followed last, so its move comes after the starting
    // view; a first visit in the guide leaves it out.
    if (const CCSafeObject<QuestInfo> pressed = quests->m_goTargetAfterWorld; pressed && !isFirst)
        quests->goToQuestTarget(pressed, true);
}

/** From another scene the player was sent to a building, a type or a slot. */
void ImperialScene::goToWantedBuilding()
{
    // The exchange clears the wish, so the next entry does not lead there again. Zero or less
    // means that no building is wanted.
    if (const int wanted = std::exchange(FunBuildController::getInstance()->m_gotoType, 0); wanted > 0)
        onMoveToBuildAndPlay(wanted, false, 0, 0);
}

void ImperialScene::showAnniversaryMark()
{
    // Without this a second call would lay another mark over the first.
    m_fountainNode->removeChildByTag(tagOfMark);
    Sprite* mark = CCLoadSprite::createSprite("anniversay_tubiao.png");
    mark->setPosition(70, 170);
    m_fountainNode->addChild(mark, 0, tagOfMark);
    std::vector<FiniteTimeAction*> swing;
    // Each turn is relative to the last, and together they make zero: the mark stands at 15, -15,
    // 7, -7 and then 0 degrees. A changed value must keep that sum, or the mark tilts further with
    // every round. One round takes 0.5 seconds of swinging and 3 of rest.
    for (const float degrees : {15, -30, 22, -14, 7})
        swing.push_back(RotateBy::create(0.1f, degrees));
    swing.push_back(DelayTime::create(3));
    mark->runAction(RepeatForever::create(Sequence::create(swing)));
    addParticles(mark, "bottle_", 4, {47, 47});
}

// Slots

FunBuild* ImperialScene::buildingAt(int slot) const
{
    // Relies on children being added with their slot as tag. Unlike nodeOf, this also returns
    // empty tiles; null means no node for the slot or no FunBuild on it.
    const Node* node = slotNode(slot);
    return node ? dynamic_cast<FunBuild*>(node->getChildByTag(slot)) : nullptr;
}

// Needs the full key and knows only what settleBuilding has entered, so a tile's slot number finds
// nothing here.
FunBuild* ImperialScene::nodeOf(int buildKey) const
{
    const auto found = m_buildItems.find(buildKey);
    return found == m_buildItems.end() ? nullptr : found->second;
}

BuildNode* ImperialScene::nodeOnSlot(int slot) const
{
    // May be an empty tile, as buildingAt does not tell the two apart.
    return buildingAt(slot);
}

BuildNode* ImperialScene::nodeOfBuilding(int buildKey) const
{
    return nodeOf(buildKey);
}

void ImperialScene::onUpdateInfo()
{
    auto& buildings = GlobalData::shared()->buildingMap;
    LOG_INFO("curBuildsInfo  size = %d", static_cast<int>(buildings.size()));
    for (auto& [key, building] : buildings)
    {
        // Keys whose slot lies beyond slotCount have no place in m_slots, and those still unset
        // have nothing to show.
        if (key < 1 || building.state == FunBuildInfo::unset || slotOf(key) >= slotCount)
            continue;
        // The first tick takes it away, and log-in data may have put another one there.
        if (building.state == FunBuildInfo::constructionUnknown)
            continue;
        // With a level, the reply to its order would take it for built already.
        if (!FunBuildController::getInstance()->awaitsReply(key))
            building.level = std::max(building.level, 1);
        // Its appearance ended with the last visit.
        if (building.state == FunBuildInfo::appearing)
            building.state = FunBuildInfo::withoutNode;
        placeBuilding(key);
    }
    // Has to follow the buildings: a slot counts as empty when it has no child by now. Slots
    // without a node in this scene are passed over.
    for (int slot = 0; slot < slotCount; ++slot)
    {
        if (m_slots[slot] && m_slots[slot]->getChildrenCount() == 0)
            placeTile(slot);
    }
}

void ImperialScene::placeBuilding(int buildKey)
{
    const int slot = slotOf(buildKey);
    Node* place = slotNode(slot);
    // With no node for the slot, or when creation fails, nothing is added and m_buildItems stays
    // as it was.
    FunBuild* building = place ? FunBuild::create(buildKey, m_nameBatchNode) : nullptr;
    if (!building)
        return;
    // The slot is also the tag, by which buildingAt finds the building again.
    place->addChild(building, 0, slot);
    settleBuilding(building, buildKey);
}

/** Gives the building's pictures their places in the city's layers. */
void ImperialScene::settleBuilding(FunBuild* building, int buildKey)
{
    const int slot = slotOf(buildKey);
    Node* place = slotNode(slot);
    // Both callers have already found something on this slot's node or the node itself, so it is
    // not checked here.
    place->setContentSize(
        {static_cast<float>(building->m_mainNodeW), static_cast<float>(building->m_mainNodeH)});
    // Drops an older key of the same slot before the new one goes in, so that a slot has one entry
    // at most.
    forgetSlot(slot);
    m_buildItems[buildKey] = building;
    const auto own = m_slotBatchNodes.find(slot);
    const bool hasOwn = own != m_slotBatchNodes.end();
    const int z = place->getZOrder();
    // The further in front, the smaller the number: z 30 gives 970 and z 40 gives 960.
    building->m_touchPriority = 1000 - z;
    // A building with its own slot batch gets no part batch; one without gets the common batch and
    // the part batch.
    building->setNamePos(static_cast<int>(place->getPositionX()), static_cast<int>(place->getPositionY()),
                         m_effectLayer, m_bubbleLayer, m_lockBatchNode,
                         hasOwn ? own->second : m_buildBatchNode.getObject(), z,
                         hasOwn ? nullptr : m_buildPartBatchNode.getObject());
}

void ImperialScene::placeTile(int slot)
{
    // The bare slot number serves as the key, and the tile is not entered in m_buildItems. Its
    // pictures go to the common batch even where the slot has a batch of its own.
    Node* place = slotNode(slot);
    FunBuild* tile = place ? FunBuild::create(slot, m_nameBatchNode) : nullptr;
    if (!tile)
        return;
    place->addChild(tile, 0, slot);
    place->setContentSize({static_cast<float>(tile->m_mainNodeW), static_cast<float>(tile->m_mainNodeH)});
    const int z = place->getZOrder();
    tile->setTileBatch(static_cast<int>(place->getPositionX()), static_cast<int>(place->getPositionY()),
                       m_buildBatchNode, z);
    tile->m_touchPriority = 1000 - z;
}

/** Log-in data may have put another building there. */
void ImperialScene::forgetSlot(int slot)
{
    // Compares slots and not whole keys, so clearing slot 7 removes 401007 as well as 415007.
    std::erase_if(m_buildItems, [slot](const auto& entry) { return slotOf(entry.first) == slot; });
}

void ImperialScene::clearSlot(int slot)
{
    // The order matters: the building is told of its end while buildingAt can still reach it
    // through its parent, and only then are the children removed. Afterwards the slot is bare, so
    // callers put up a building or a tile.
    forgetSlot(slot);
    if (FunBuild* building = buildingAt(slot))
        building->onBuildDelete();
    if (Node* place = slotNode(slot))
        place->removeAllChildren();
}

void ImperialScene::onCreateBuild(int buildKey)
{
    // Turns the node that stands on the slot, usually a tile, into the building instead of adding
    // a new one. Parent and tag stay right because the slot is the same. A slot without a node is
    // left alone.
    FunBuild* building = buildingAt(slotOf(buildKey));
    if (!building)
        return;
    building->onBuildDelete(); // after a return to the city it is no empty place any more
    if (building->initFunBuild(buildKey, m_nameBatchNode))
        settleBuilding(building, buildKey);
}

void ImperialScene::onUpgradeNewBuild(int buildKey)
{
    // Asked of the old node before clearSlot removes it; for key 407012 the argument is 407.
    if (FunBuild* old = buildingAt(slotOf(buildKey)))
        old->removeFreeState(buildKey / 1000);
    clearSlot(slotOf(buildKey));
    placeBuilding(buildKey);
    // The wall also has a WallBuild outside the slots, which has to be renewed along with the
    // building.
    if (buildKey != FunBuildController::wallKey || !m_wallBuild)
        return;
    m_wallBuild->removeFromParent();
    m_wallBuild->onBuildDelete();
    placeWall();
}

void ImperialScene::onOpenNewBuild(RefObject* /*unused*/)
{
    // Reaches buildings only, since tiles are not in m_buildItems.
    for (const auto& [key, building] : m_buildItems)
        building->onOpenLock();
    refreashTile();
}

void ImperialScene::onFinishMoveBuild(RefObject* move)
{
    // A null or another kind of object is ignored.
    const auto* data = dynamic_cast<ValueDict*>(move);
    if (!data)
        return;
    // Both slots are cleared before anything is placed. When two buildings swap, clearing the
    // second slot later would delete the one that has just arrived there.
    clearSlot(data->getInt("pos1"));
    clearSlot(data->getInt("pos2"));
    // The names cross over: newBuild1 arrives at pos2 and newBuild2 at pos1. If a building goes
    // from slot 5 to the empty slot 9, newBuild1 ends in 009 and newBuild2 is below 1, so slot 5
    // gets a tile.
    for (const auto& [arrival, position] : {std::pair("newBuild1", "pos2"), std::pair("newBuild2", "pos1")})
    {
        const int key = data->getInt(arrival);
        if (key < 1)
        {
            placeTile(data->getInt(position));
            continue;
        }
        placeBuilding(key);
        // Looked up again because placeBuilding may have put up nothing.
        if (FunBuild* building = nodeOf(key))
            building->onPlayUpEnd(true);
    }
}

void ImperialScene::setBuildingState()
{
    std::vector<int> closed;
    for (const auto& [zone, tile] : FunBuildController::getInstance()->m_bigTiles)
    {
        // Only zones at positions 9 to 14 in state 1 close their slots; buildings elsewhere stay
        // in view.
        if (tile.pos < 9 || tile.pos > 14 || tile.state != 1)
            continue;
        for (const int slot : numbersOf(tile.position))
            closed.push_back(slot);
    }
    // Worked out afresh on each call, and true at the end if at least one building is hidden.
    m_buildingsHidden = false;
    for (const auto& [key, building] : m_buildItems)
    {
        const FunBuildInfo* info = building->getBuildInfo();
        if (!info)
            continue;
        const bool isHidden = std::ranges::count(closed, info->pos) > 0;
        // The argument says whether the building stays in view, so one on a closed slot gets
        // false.
        building->hideBuilding(!isHidden);
        m_buildingsHidden = m_buildingsHidden || isHidden;
    }
}

// Look-ups and what views ask for

FunBuild* ImperialScene::getFunBuildByType(int type)
{
    // Goes through getFunBuildById, so the rule for drill grounds holds here too.
    return m_buildItems.empty()
               ? nullptr
               : getFunBuildById(FunBuildController::getInstance()->getMaxLvBuildByType(type));
}

FunBuild* ImperialScene::getFunBuildById(int buildKey)
{
    FunBuild* building = nodeOf(buildKey);
    // A drill ground is returned only when it has info and is unlocked. Other types come back
    // whether unlocked or not.
    if (!building || !FunBuildController::isOfType(buildKey, FunBuildController::drillGround))
        return building;
    const FunBuildInfo* info = building->getBuildInfo();
    return info && info->isUnlocked ? building : nullptr;
}

int ImperialScene::findCanBuildTile(int slot)
{
    // Guards the look-ups below; 0 is the answer for a slot outside the range.
    if (slot < 0 || slot >= slotCount)
        return 0;
    // Free means that a tile stands there without building info; a slot with no node at all is not
    // free.
    const auto isFree = [this](int place) { return buildingAt(place) && !buildingAt(place)->getBuildInfo(); };
    if (isFree(slot))
        return slot;
    const auto& tiles = FunBuildController::getInstance()->m_tiles;
    const auto canTake = [&](int place)
    {
        // A place without an entry in m_tiles counts as open. The lock is checked for substitutes
        // only, not for the slot that was asked for.
        const auto tile = tiles.find(place);
        return isFree(place) &&
               (tile == tiles.end() || (tile->second.state != TileInfo::locked && tile->second.hide != 1));
    };
    for (const auto& [first, last] : tileRows)
    {
        // If slot 11 is taken, 9, 10, 11, 12 and 13 are tried in turn and the first usable one
        // wins. Slot 20 is in neither row, so the loop does not run for it.
        for (int other = first; slot >= first && slot <= last && other <= last; ++other)
        {
            if (canTake(other))
                return other;
        }
    }
    // With no substitute the taken slot itself comes back, so a caller cannot read the result as
    // proof of a free place.
    return slot;
}

Point ImperialScene::getTileCenterPos(int buildKey)
{
    const int slot = slotOf(buildKey);
    const Node* place = slot < slotCount - 1 ? slotNode(slot) : nullptr;
    if (!place)
        return {};
    Point centre = place->getPosition();
    // Raised by 16 % of the window's height, 160 for a height of 1000, the same share that
    // onMoveToPos adds for lifted aims.
    centre.y += 0.16f * Director::shared()->getWinSize().height;
    if (const FunBuild* building = buildingAt(slot))
        centre += Point(static_cast<float>(building->m_mainNodeW / 2),
                        static_cast<float>(building->m_mainNodeH / 2));
    return centre;
}

void ImperialScene::clickWorkshop(int buildKey)
{
    FunBuild* building = nodeOf(buildKey);
    if (!building || !building->isUnlockThis())
        return;
    // Posted before the camera leaves the present view.
    post(savePosition);
    // Timed moves such as those of onMoveToPos are refused while this lock is set, so it is lifted
    // first.
    setUnMoveScence(false);
    onMoveToBuildAndOpen(buildKey, 2, 0.25f, false, false);
    if (ToolCreateView* view = ToolCreateView::create())
        openPopup(view);
}
