/*
 * Sets up a building or an empty place of the valley and moves its pictures into the valley's
 * layers and batches. initDragonBuild first clears what an earlier use left, then makes either the
 * ground of a place or the layout of a building. Placing comes after that, through setTileBatch
 * for a place and setNamePos for a building, since both use the sprites made before.
 * takeBackPictures undoes the placing, both for a new set-up and for onBuildDelete. The lock is a
 * sprite of its own that jumps once the main building is high enough.
 */
#include "scene/dragon/DragonBuild.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCLabelBatch.h"
#include "controller/DragonBuildingController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/Easings.h"
#include "engine/action/IntervalActions.h"
#include "model/GlobalData.h"
#include "scene/dragon/DragonBuildState.h"

// What a building or an empty place looks like, and how its pictures come into the valley.

namespace
{
using Valley = DragonBuildingController;

/** Resource places wear the ground of their region. */
const char* groundOf(int slot)
{
    if (slot <= 16 || (slot >= 52 && slot <= 54))
        return "build_tile.png";
    if (slot >= 47 && slot <= 51)
        return "res_tile_1.png";
    if (slot >= 42 && slot <= 46)
        return "res_tile_2.png";
    if ((slot >= 37 && slot <= 41) || (slot >= 27 && slot <= 31))
        return "res_tile_4.png";
    // Left for slots 17 to 26, 32 to 36 and those above 54.
    return "res_tile.png";
}
} // namespace

DragonBuild* DragonBuild::create(int buildKey, CCLabelBatchNode* labels)
{
    return createWith<DragonBuild>(&DragonBuild::initDragonBuild, buildKey, labels);
}

DragonBuild::DragonBuild() = default;
DragonBuild::~DragonBuild() = default;

BuildingController* DragonBuild::controller() const
{
    return Valley::getInstance();
}

FunBuildInfo* DragonBuild::record() const
{
    // For an empty place m_buildingKey holds a slot, which must not be looked up as a building.
    // Callers have to expect null.
    return isPlace() ? nullptr : Valley::findBuilding(m_buildingKey);
}

bool DragonBuild::initDragonBuild(int buildKey, CCLabelBatchNode* labels)
{
    // The same object is set up again when a place gets its building, so the old preview and
    // pictures have to go first.
    hideTmpBuild();
    takeBackPictures();
    m_buildingKey = buildKey;
    m_labelBatchNode = labels;
    for (CCSafeObject<Node>* node : {&m_upEffectNode, &m_centerNode})
    {
        if (*node)
            (*node)->removeFromParent();
        *node = Node::create();
    }
    // A key without a record gets no pictures, yet the set-up still succeeds.
    if (isPlace())
        initPlace();
    else if (const FunBuildInfo* building = record())
        initBuilding(*building);
    return true;
}

void DragonBuild::initPlace()
{
    const int slot = m_buildingKey;
    m_tileSpr = CCLoadSprite::createSprite(groundOf(slot));
    m_tileSpr->setAnchorPoint({});
    const Size size = m_tileSpr->getContentSize();
    setContentSize(size);
    m_mainNodeW = static_cast<int>(size.width);
    m_mainNodeH = static_cast<int>(size.height);
    const TileInfo& tile = Valley::getInstance()->m_tiles[slot];
    m_tileSpr->setVisible(tile.state != TileInfo::locked && tile.hide != 1);
    makeTileFrame(-1);
}

void DragonBuild::initBuilding(const FunBuildInfo& building)
{
    loadLayout(layoutOf(building.pic, pictureStage()));
    takeSizeOfTouchNode();
    makeLevelLabel(0.6f);
    // With open at 10 and the main building at 8, the lock covers the building and its level is
    // hidden; at 10 there is no lock. An open of 0 never locks.
    if (building.open > 0 && building.open > Valley::getInstance()->getMainCityLv())
    {
        m_lockSpr = CCLoadSprite::createSprite("build_lock.png");
        // Centred in the building's own space; setNamePos later shifts it to the slot.
        m_lockSpr->setPosition(static_cast<float>(m_mainNodeW / 2), static_cast<float>(m_mainNodeH / 2));
        showLevel(false);
    }
    onCheckOutPut();
    makeTileFrame(building.pos);
    setContentSize({static_cast<float>(m_mainNodeW), static_cast<float>(m_mainNodeH)});
    setAnchorPoint({});
    playTimeline("Default Timeline");
}

// Placing

void DragonBuild::putPicture(Sprite* picture, int number)
{
    // A batch draws all its pictures with one blend function, so only a picture with the same one
    // may join the shared batch. That batch stands at the origin: a picture at (10, 20) of a slot
    // at (300, 400) moves to (310, 420). Without a shared batch the slot's own takes everything,
    // unshifted.
    const auto* shared = dynamic_cast<BlendProtocol*>(m_blendBatchNode);
    const bool isShared = shared && picture->getBlendFunc() == shared->getBlendFunc();
    if (isShared)
        picture->moveBy(m_parentX, m_parentY);
    place(picture, isShared ? m_blendBatchNode : m_batchNode, number);
}

void DragonBuild::setTileBatch(int x, int y, Node* slotBatch, int zOrder)
{
    m_parentX = x;
    m_parentY = y;
    m_batchNode = slotBatch;
    m_zOrder = zOrder;
    // The slot's batch already stands at the slot, so the ground needs no shift. It must have been
    // made by initPlace.
    m_tileSpr->setPosition(0, 0);
    place(m_tileSpr, m_batchNode, 0);
    place(m_tileFrameSpr, m_batchNode, 1);
}

void DragonBuild::setNamePos(int x, int y, Node* effectLayer, Node* bubbleLayer, Node* slotBatch, int zOrder,
                             Node* sharedBatch)
{
    const FunBuildInfo* building = record();
    if (!building)
        return;
    // Stores the layers and batches that the steps below rely on.
    takePlace(x, y, effectLayer, bubbleLayer, slotBatch, zOrder, sharedBatch);
    if (m_lockSpr)
    {
        m_lockSpr->moveBy(x, y);
        m_parentLayer->addChild(m_lockSpr);
    }
    place(m_tileFrameSpr, m_batchNode, 1);
    // Numbers from 2 on, as the frame has 1.
    handOverPictures(2);
    // Read after the handover, which may have moved the pictures by the slot's position.
    m_arrBaseY = m_arrSpr ? m_arrSpr->getPositionY() : 0;
    if (isCanRecState())
        showReadyGoods();
    if (building->state == FunBuildInfo::constructing)
        showUping();
}

void DragonBuild::takeBackPictures()
{
    onHideParticle();
    onHideSpeParticle();
    onHideForgeFirePar();
    removePictures();
    m_lvLabel = nullptr;
    // The lock hangs directly in the parent layer and not in a batch, so it is removed by itself.
    if (m_lockSpr)
        m_lockSpr->removeFromParent();
    m_lockSpr = nullptr;
    removeDragonBuildState();
}

void DragonBuild::onBuildDelete()
{
    // Until the game's data is initialised, nothing is taken back.
    if (!GlobalData::shared()->initFinished)
        return;
    leavePlace();
    takeBackPictures();
    hideTmpBuild();
}

// The preview

BuildNode* DragonBuild::makePreview(int type)
{
    // The preview takes over this node's own position and batches, so the node must have been
    // placed before.
    return createTmpBuild(type, m_parentX, m_parentY, m_batchNode, m_zOrder, m_blendBatchNode);
}

DragonBuild* DragonBuild::createTmpBuild(int type, int x, int y, Node* slotBatch, int zOrder,
                                         Node* sharedBatch)
{
    return createWith<DragonBuild>(&DragonBuild::initTmpBuild, type, x, y, slotBatch, zOrder, sharedBatch);
}

bool DragonBuild::initTmpBuild(int type, int x, int y, Node* slotBatch, int zOrder, Node* sharedBatch)
{
    return initPreview(type, x, y, slotBatch, zOrder, sharedBatch, 100);
}

// The lock

void DragonBuild::onOpenLock()
{
    const FunBuildInfo* building = record();
    // Goes on only if there is a lock and the main building has reached the required level.
    if (!m_lockSpr || !building || building->open > Valley::getInstance()->getMainCityLv())
        return;
    playLockJump();
    m_isLockJump = true;
}

void DragonBuild::playLockJump()
{
    // Ends an earlier jump, so that two do not add up. The moves of 10 up and 10 down cancel out,
    // which keeps the lock from drifting. m_lockSpr must not be null here.
    m_lockSpr->stopAllActions();
    m_lockSpr->runAction(
        RepeatForever::create(Sequence::create(EaseElasticIn::create(MoveBy::create(0.5f, Point(0, 10))),
                                               EaseElasticIn::create(MoveBy::create(0.5f, Point(0, -10))))));
}

void DragonBuild::playOpenLock()
{
    m_isLockJump = false;
    if (m_lockSpr)
        m_lockSpr->removeFromParent();
    // Null tells onOpenLock that nothing is left to open. The level that initBuilding hid then
    // comes back.
    m_lockSpr = nullptr;
    showLevel(true);
}
