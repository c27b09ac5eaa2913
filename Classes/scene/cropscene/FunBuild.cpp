/*
 * Sets up a city node from a building's key or an empty slot and distributes its sprites among the
 * city's batches. initFunBuild comes first and loads the layout or makes the ground tile; then
 * setNamePos places a building and setTileBatch an empty place. After that the pictures are no
 * longer children of this node, so they have to be removed one by one through takeBackPictures or
 * onBuildDelete. m_info is the building's record and stays null where there is none, which several
 * methods use as their test.
 */
#include "scene/cropscene/FunBuild.h"

#include "Ext/CCBatchNode.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelBatch.h"
#include "controller/FunBuildController.h"
#include "controller/GeneralManager.h"
#include "controller/SceneController.h"
#include "controller/ToolController.h"
#include "model/GlobalData.h"
#include "scene/cropscene/BuildFree.h"
#include "scene/cropscene/FunBuildState.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/Person.h"
#include "view/shapes/Particles.h"

// What a building or an empty place looks like, and how its pictures come into the city.

namespace
{
using enum FunBuildController::Type;

// Marks the sprite in the main city's layout that placeSkin may replace.
constexpr int skinTag = 100;

/** Places that only look like buildings, for what the city draws by itself. */
bool hasNoPicture(int type)
{
    return type == 408000 || type == 422000;
}
} // namespace

FunBuild* FunBuild::create(int buildKey, CCLabelBatchNode* labels)
{
    return createWith<FunBuild>(&FunBuild::initFunBuild, buildKey, labels);
}

FunBuild::~FunBuild() = default;

bool FunBuild::initFunBuild(int buildKey, CCLabelBatchNode* labels)
{
    // This may be a second call on the same node. The old pictures lie in the city's batches and
    // would remain there once the members point to new ones.
    takeBackPictures();
    m_touchTipKey.clear();
    m_buildingKey = buildKey;
    m_info = nullptr;
    m_labelBatchNode = labels;
    for (CCSafeObject<Node>* node : {&m_upEffectNode, &m_centerNode, &m_centerNode2})
    {
        if (*node)
            (*node)->removeFromParent();
        *node = Node::create();
    }

    // A type without a picture gets neither tile nor record, so setNamePos later does nothing for
    // it. The result is true in that case too.
    if (isPlace())
        initPlace();
    else if (!hasNoPicture(type()))
        initBuilding();
    return true;
}

void FunBuild::initPlace()
{
    const int slot = m_buildingKey;
    const bool isResource = slot > 25;
    m_tileSpr = CCLoadSprite::createSprite(isResource ? "res_tile.png" : "build_tile.png");
    const Size size = m_tileSpr->getContentSize();
    m_tileSpr->setAnchorPoint({});
    m_tileSpr->setScale(isResource ? 1.3f : 1.5f);
    const auto& tiles = FunBuildController::getInstance()->m_tiles;
    // A slot that the controller does not list keeps its tile visible.
    if (const auto tile = tiles.find(slot); tile != tiles.end())
        m_tileSpr->setVisible(tile->second.state != 1 && tile->second.hide != 1);
    setContentSize(size);
    m_mainNodeW = static_cast<int>(size.width);
    m_mainNodeH = static_cast<int>(size.height);
    makeTileFrame(slot);
}

void FunBuild::initBuilding()
{
    m_info = FunBuildController::getInstance()->getFunbuildById_2(m_buildingKey);
    // The node still counts as made, but with a null record it gets no pictures and no place.
    if (!m_info)
    {
        LOG_ERROR("the city has no building %d", m_buildingKey);
        return;
    }
    // Has to precede the lines below: it binds the picture whose scale is read here and whose size
    // and order the level label uses.
    loadLayout(layoutName());
    takeSizeOfTouchNode();
    m_buildSprScale = m_spr ? m_spr->getScale() : 1;
    if (slot() == 1)
        m_mainNode->setZOrder(m_mainNode->getZOrder() + 1000);

    addLevelLabel();
    LOG_INFO("m_info->open  = %d", m_info->open);
    if (isLocked())
        addLock();
    onCheckOutPut();
    m_buildState = nullptr;
    makeTileFrame(m_info->pos);
    setContentSize(Size(static_cast<float>(m_mainNodeW), static_cast<float>(m_mainNodeH)));
    setAnchorPoint({});
    playTimeline("Default Timeline");

    if (type() == forge)
        addParticles(m_centerNode2, {"SmithyFireLoop_2"}, {10, -20});
    else if (type() == hallOfSpirits)
        doGhostBuildAnimation();
    else if (type() == watchTower)
    {
        // Holds the watch tower's signs, which are updated once a second.
        m_signNode = Node::create();
        addChild(m_signNode);
        schedule(&FunBuild::updateSignCCBCD, 1);
    }
    refreshSignState();
}

std::string FunBuild::layoutName()
{
    // The special slots are asked first, so neither slot 58 nor a drill ground takes its layout
    // from the record's picture.
    if (slot() == 58)
        return "Empty";
    if (isDrillSlot(slot()))
        return getDrillsCCBName(slot());
    // A building with an unlock layout is drawn at stage 0 until it is unlocked, whatever
    // pictureStage would say.
    const bool isClosed = !m_info->ccbUnlock.empty() && !m_info->isUnlocked;
    return layoutOf(m_info->pic, isClosed ? 0 : pictureStage());
}

bool FunBuild::looksOutdated()
{
    // A hidden building is not reported, even if its record has changed.
    if (!m_info || m_isHide)
        return false;
    // Its end was shown ahead of an answer that never came.
    const bool lacksSite = m_info->state == FunBuildInfo::constructing && !showsWork();
    return lacksSite || m_layout != layoutName();
}

void FunBuild::loadLayout(const std::string& name)
{
    // Cleared before loading, because a layout without a commander would otherwise leave the old
    // one bound.
    m_commander = nullptr;
    m_commanderOffset = {};
    BuildNode::loadLayout(name);
    setAnchorPointMiddle();
}

void FunBuild::setAnchorPointMiddle()
{
    if (!m_spr)
        return;
    // Moves the anchor to the middle without moving the picture: with anchor (0, 0), size 200 x
    // 100 and scale 1, a sprite at (10, 20) goes to (110, 70). From then on it scales about its
    // middle.
    const Point anchor = m_spr->getAnchorPoint();
    const Size size = m_spr->getContentSize();
    if (anchor.x < 0.5f)
        m_spr->moveBy(size.width / 2 * m_spr->getScaleX(), 0);
    if (anchor.y < 0.5f)
        m_spr->moveBy(0, size.height / 2 * m_spr->getScaleY());
    m_spr->setAnchorPoint(Point(0.5f, 0.5f));
}

bool FunBuild::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    MemberBindings bindings = bindPictures(target, name, node);
    bindings.MEMBERS(m_commander);
    if (type() == watchTower)
        bindings.MEMBERS(m_radarAni);
    if (isDrillSlot(slot()))
        bindings.MEMBERS(m_dragonBarTipsNode, m_yanNode);
    if (slot() == 21)
        bindings.MEMBERS(m_commanderWalk);
    // The layout's names do not match the array, so they are paired by hand: m_ghost33 becomes
    // m_ghosts[2].
    if (slot() == 59)
    {
        bindings.as("m_ghost11", m_ghosts[0])
            .as("m_ghost22", m_ghosts[1])
            .as("m_ghost33", m_ghosts[2])
            .as("m_ghost44", m_ghosts[3])
            .as("m_ghost55", m_ghosts[4]);
    }
    return bindings;
}

void FunBuild::addLevelLabel()
{
    makeLevelLabel(0.8f);
    if (m_lvBG)
    {
        m_lvBG->setScale(0.8f);
        m_lvBG->moveBy(10, 0);
        // Above the picture, which would otherwise cover it.
        if (m_spr)
            m_lvBG->setZOrder(m_spr->getZOrder() + 10);
    }
}

bool FunBuild::isLocked()
{
    // With open 10 and the main city at level 8 a building is too early and closed, except a drill
    // ground that is already unlocked. The main city is exempt, since the level asked for is its
    // own. Once the level is reached, the wishing well at slot 20 still waits for its unlocking.
    const bool isTooEarly = m_info->open > 0 && type() != mainCity &&
                            FunBuildController::getInstance()->getMainCityLv() < m_info->open;
    const bool isClosed = isTooEarly ? !isDrillSlot(slot()) || !m_info->isUnlocked
                                     : type() == wishingWell && slot() == 20 && !m_info->isUnlocked;
    return isClosed || m_info->isUnOpen();
}

void FunBuild::addLock()
{
    m_lockNode = Node::create();
    CCBLoadFile("Building_unLock", m_lockNode, nullptr);
    m_lockNode->setAnchorPoint(Point(0.5f, 0.5f));
    m_lockNode->setPosition(static_cast<float>(m_mainNodeW / 2), static_cast<float>(m_mainNodeH / 2));
    // The lock takes the level's place; hideBuilding keeps to this when it shows the building
    // again.
    showLevel(false);
}

// Placing

void FunBuild::putPicture(Sprite* picture, int number)
{
    // From the layout's points to those of the city.
    picture->moveBy(m_parentX, m_parentY);
    // A batch draws with one blend function, so a picture goes to the blend batch just when the
    // two agree. A skin is tried only if there is no blend batch; if placeSkin refuses, the
    // picture goes to the ordinary batch.
    const auto* blendBatch = dynamic_cast<BlendProtocol*>(m_blendBatchNode);
    if (blendBatch && picture->getBlendFunc() == blendBatch->getBlendFunc())
        place(picture, m_blendBatchNode, number);
    else if (blendBatch || !placeSkin(picture, number))
        place(picture, m_batchNode, number);
}

/** The main city may wear a skin, which has a layer of its own. */
bool FunBuild::placeSkin(Sprite* original, int number)
{
    ImperialScene* city = SceneController::getInstance()->getImperialScene();
    ToolController* tools = ToolController::getInstance();
    // Up to the check of the layer a refusal leaves the original untouched, so putPicture can
    // still place it.
    if (type() != mainCity || original->getTag() != skinTag || !city || !tools->canChangeSkin())
        return false;
    m_skinSpr = nullptr;
    const std::string skin = tools->getMaincitySkin();
    Node* layer = city->createCustomBatchLayer(skin);
    if (!layer)
        return false;

    original->removeFromParent();
    m_skinSpr = CCLoadSprite::createSprite(skin + ".png");
    m_skinSpr->setAnchorPoint(Point(0.5f, 0.5f));
    m_skinSpr->setPosition(CCCommonUtils::getPointByString(tools->getCustomSkinOffPt(), ","));
    // The same shift that putPicture gave the original, which the new sprite has not had yet.
    m_skinSpr->moveBy(m_parentX, m_parentY);
    place(m_skinSpr, layer, number);
    addCustomSkinParticle();

    // The arrow and the level's background follow into the skin's layer, one number above it, so
    // that the skin does not cover them. Those without a parent are left alone.
    const Point level = m_lvLabel ? m_lvLabel->getPosition() : Point();
    if (m_arrSpr && m_arrSpr->getParent())
    {
        m_arrSpr->setPosition(level.x + 40, level.y + 15);
        place(m_arrSpr, layer, number + 1);
    }
    if (m_lvBG && m_lvBG->getParent())
    {
        m_lvBG->setPosition(level);
        place(m_lvBG, layer, number + 1);
    }
    return true;
}

void FunBuild::setNamePos(int x, int y, Node* effectLayer, Node* bubbleLayer, Node* lockBatch,
                          Node* buildBatch, int zOrder, Node* blendBatch)
{
    // Empty places have no record; they are placed by setTileBatch.
    if (!m_info)
        return;
    takePlace(x, y, effectLayer, bubbleLayer, buildBatch, zOrder, blendBatch);
    m_lockBatchNode = lockBatch;
    // This node goes into the parent layer and not under the building, so it needs the centre's
    // position from takePlace.
    m_centerNode2->setPosition(m_centerNode->getPosition());
    if (m_parentLayer)
        m_parentLayer->addChild(m_centerNode2);
    if (m_lockNode && m_lockBatchNode)
    {
        m_lockNode->moveBy(x, y);
        m_lockNode->setScale(1.5f);
        m_lockBatchNode->addChild(m_lockNode);
    }
    LOG_INFO("m_info->type = %d", m_info->type);

    // The frame has number 0 and the pictures count from 1. The number that handOverPictures
    // returns is where effects and figures carry on.
    m_tileFrameSpr->moveBy(x, y);
    place(m_tileFrameSpr, m_batchNode, 0);
    const int number = handOverPictures(1);
    // Read after the handing over, since the arrow's height in the city is wanted and not the one
    // in the layout.
    m_arrBaseY = m_arrSpr ? m_arrSpr->getPositionY() : 0;
    if (type() != forge)
        drowEffectSpr(m_zOrder, number);
    drowPersonSpr(m_zOrder, number);

    if (m_info->state == FunBuildInfo::constructing)
        showUping();
    // Unlike isLocked this does not ask whether the ground is unlocked: with open 12 and the main
    // city at level 9 the commander changes his look either way.
    if (m_info->open > 0 && isDrillSlot(slot()) &&
        FunBuildController::getInstance()->getMainCityLv() < m_info->open)
        changeAvataor();
    if (isFuMoBuild())
        addFuMoUIEffect();
}

void FunBuild::setTileBatch(int x, int y, Node* buildBatch, int zOrder)
{
    // Stored even if there is no tile, because makePreview puts a preview at the same offset and
    // in the same batch.
    m_parentX = x;
    m_parentY = y;
    m_batchNode = buildBatch;
    m_zOrder = zOrder;
    if (!m_tileSpr)
        return;
    m_tileSpr->setPosition(static_cast<float>(x), static_cast<float>(y));
    place(m_tileSpr, m_batchNode, 0);
    // Moved and not set like the tile, so the frame keeps the offset it was made with.
    m_tileFrameSpr->moveBy(x, y);
    place(m_tileFrameSpr, m_batchNode, 1);
}

void FunBuild::takeBackPictures()
{
    takeBackEffects();
    removePictures();
    if (m_lockNode)
        m_lockNode->removeFromParent();
    // Set to null as well as removed: a lock left here would keep the level hidden in hideBuilding
    // after the next initFunBuild.
    m_lockNode = nullptr;
    if (m_signNode)
        m_signNode->removeFromParent();
    m_signNode = nullptr;
}

void FunBuild::onBuildDelete()
{
    if (!GlobalData::shared()->initFinished)
        return;
    leavePlace();
    // It lies in the parent layer and takeBackPictures does not touch it, so it is removed here.
    if (m_centerNode2)
        m_centerNode2->removeFromParent();
    bookPowerNow();
    removeFunBuildState();
    removeFreeState(type());
    removeTips();
    takeBackPictures();
    hideTmpBuild();
}

void FunBuild::hideBuilding(bool visible)
{
    // The flags have opposite senses: m_isHide false and visible true mean nothing changes. With
    // both false the building is hidden and m_isHide becomes true.
    if (m_isHide != visible) // as it is: its arrow and commander know better whether they show
        return;
    // The 6 is the number of nodes that follow and has to change with the list.
    CCCommonUtils::setNodeShow(visible, 6, m_touchNode.getObject(), m_lvNode.getObject(),
                               m_arrNode.getObject(), m_spr.getObject(), m_commander.getObject(),
                               m_lockNode.getObject());
    showLevel(visible && !m_lockNode);
    m_isHide = !visible;
}

// The preview

BuildNode* FunBuild::makePreview(int type)
{
    return createTmpBuild(type, m_parentX, m_parentY, m_batchNode, m_zOrder, m_blendBatchNode);
}

FunBuild* FunBuild::createTmpBuild(int type, int x, int y, Node* buildBatch, int zOrder, Node* blendBatch)
{
    return createWith<FunBuild>(&FunBuild::initTmpBuild, type, x, y, buildBatch, zOrder, blendBatch);
}

bool FunBuild::initTmpBuild(int type, int x, int y, Node* buildBatch, int zOrder, Node* blendBatch)
{
    return initPreview(type, x, y, buildBatch, zOrder, blendBatch, 10);
}

// On stage

void FunBuild::observe(bool on)
{
    BuildNode::observe(on);
    CCSafeNotificationCenter* centre = CCSafeNotificationCenter::sharedNotificationCenter();
    const auto hear = [&](const char* name, NoticeHandler handler, bool hears)
    {
        // Switching off ignores the condition, which matters for switching on: the signs are heard
        // by the watch tower, the soldiers' effect by slot 59.
        if (!on)
            centre->removeObserver(this, name);
        else if (hears)
            centre->addObserver(this, handler, name);
    };
    hear(ToolController::workshopGoesOn, &FunBuild::addWorkShopBuildState, true);
    hear(FunBuildController::refreshSigns, &FunBuild::refreshSignState, type() == watchTower);
    hear(ImperialScene::updateSoldierEffect, &FunBuild::doGhostBuildAnimation, slot() == 59);

    // The building listens while it can be enchanted but is not yet. That may change before
    // switching off, so m_fuMoObserved remembers whether there is an observer to remove.
    const bool canBeEnchanted = on && isFuMoBuild() && !isFuMoEff();
    if (canBeEnchanted)
        centre->addObserver(this, &FunBuild::addFuMoUIEffect, GeneralManager::enchantmentChange);
    else if (m_fuMoObserved)
        centre->removeObserver(this, GeneralManager::enchantmentChange);
    m_fuMoObserved = canBeEnchanted;
}

void FunBuild::onEnter()
{
    BuildNode::onEnter();
    // Goes through the wrapper, which takes the float that the scheduler passes;
    // playFortSkillEffect expects an object.
    if (type() == trapWorkshop)
        scheduleOnce(&FunBuild::playFortSkillEffectLater, 0.45f);
}
