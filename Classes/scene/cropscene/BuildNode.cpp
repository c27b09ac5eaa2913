/*
 * Draws one building of the city, or a place for one, and keeps its look in step with the
 * building's record. loadLayout binds the nodes of a layout, handOverPictures passes its sprites
 * on, and place puts a sprite into the shared batch and lists it in m_sprArray, from which
 * removePictures takes it out again. takePlace hangs the effect nodes in the parent's layer and
 * leavePlace removes them. The rest reacts to time, taps and notices with the building site,
 * pulses, particles and flying numbers; notices are heard between onEnter and onExit.
 */
#include "scene/cropscene/BuildNode.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCFloatingText.h"
#include "Ext/GUI/CCLabelBatch.h"
#include "Ext/ScalarIn.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "controller/QueueController.h"
#include "controller/SoundController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/director/Director.h"
#include "engine/draw/Texture.h"
#include "model/EffectId.h"
#include "model/GlobalData.h"
#include "scene/cropscene/BuildCCB.h"
#include "view/shapes/Particles.h"

#include <algorithm>
#include <cmath>

namespace
{
using enum FunBuildController::Type;

constexpr int previewTag = 9;
constexpr int lastStage = 5;
constexpr int highlightTag = 101;
constexpr int noQueue = QueueController::noQueue;

/** The places of the inner city are larger than those for resources. */
bool isLargePlace(int slot)
{
    return (slot >= 6 && slot <= 16) || slot == 52 || slot == 53;
}

/** For ever, in place of an earlier highlight. What else the picture does goes on. */
void pulse(Node* picture, FiniteTimeAction* there, FiniteTimeAction* back)
{
    Action* action = RepeatForever::create(Sequence::create(there, back));
    action->setTag(highlightTag);
    picture->stopActionByTag(highlightTag);
    picture->runAction(action);
}

/** Too flat for a scaffold. */
bool hasSite(int type)
{
    for (const int flat : {quarry, ironMine, watchTower, turret, wall, drillGround, wishingWell})
    {
        if (type == flat)
            return false;
    }
    return true;
}

Sprite* makeDust(float x, float y, bool isMirrored)
{
    Sprite* cloud = Sprite::create();
    CCCommonUtils::makeEffectSpr(cloud, "gary_cloud_%d.png", 13, 0.07f);
    // Anchored at its right foot, a cloud spreads to the left of x. The negative scale mirrors it
    // about that point, so it then spreads to the right, and a pair of them drifts apart.
    cloud->setAnchorPoint(Point(1, 0));
    cloud->setScaleX(isMirrored ? -1.f : 1.f);
    cloud->setPosition(x, y);
    return cloud;
}
} // namespace

BuildNode::BuildNode() = default;
BuildNode::~BuildNode() = default;

// Pictures

std::string BuildNode::layoutOf(const std::string& pic, int stage)
{
    // Picture "a" in style 2 at stage 3 gives "a_2_3".
    return pic + "_" + std::to_string(GlobalData::shared()->buildingPicStyle) + "_" + std::to_string(stage);
}

void BuildNode::loadLayout(const std::string& name)
{
    m_layout = name;
    if (m_mainNode)
        m_mainNode->removeFromParent();
    m_mainNode = Node::create();
    addChild(m_mainNode);
    // The nodes of the last layout are forgotten before the new one is read. A layout need not
    // have a node for every name, and a member it does not bind would otherwise still refer to the
    // old picture.
    m_touchNode = nullptr;
    m_lvNode = nullptr;
    m_arrNode = nullptr;
    m_spr = nullptr;
    m_arrSpr = nullptr;
    m_lvBG = nullptr;
    m_speSpr = Sprite::create();
    CCBLoadFile(name.c_str(), m_mainNode, this);
}

MemberBindings BuildNode::bindPictures(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_touchNode, m_lvNode, m_arrNode, m_spr, m_arrSpr, m_lvBG);
}

bool BuildNode::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindPictures(target, name, node);
}

void BuildNode::takeSizeOfTouchNode()
{
    if (!m_touchNode)
        return;
    const Size size = m_touchNode->getContentSize();
    // The middle of the touch area is taken for the middle of the building, so the size is twice
    // its distance from the origin. At x 20 with width 100 and scale 1 that is 2 * (20 + 50) =
    // 140, which counts the margin of 20 on both sides.
    m_mainNodeW =
        static_cast<int>(2 * (m_touchNode->getPositionX() + size.width * m_touchNode->getScaleX() / 2));
    m_mainNodeH =
        static_cast<int>(2 * (m_touchNode->getPositionY() + size.height * m_touchNode->getScaleY() / 2));
}

void BuildNode::makeLevelLabel(float scale)
{
    if (m_lvLabel)
        m_lvLabel->removeFromParent();
    // Needs a record, whose level is the text, so this is not for an empty place.
    m_lvLabel = CCLabelBatch::create(std::to_string(record()->level), m_labelBatchNode);
    if (!m_lvLabel)
        return;
    m_lvLabel->setScale(scale);
    m_lvLabel->setAnchorPoint(Point(0.5f, 0.5f));
    m_lvLabel->setColor({255, 255, 0});
    m_lvLabel->setSkewY(22.5f);
}

void BuildNode::showLevel(bool show)
{
    CCCommonUtils::setNodeShow(show, 3, m_lvLabel.getObject(), m_arrSpr.getObject(), m_lvBG.getObject());
}

void BuildNode::makeTileFrame(int slot)
{
    m_tileFrameSpr = CCLoadSprite::createSprite("Tile_frame.png");
    m_tileFrameSpr->setVisible(false);
    if (isLargePlace(slot))
    {
        // pulseTileFrame swings back to the same sizes, 1.3 and 1, so a change here needs one
        // there.
        m_tileFrameSpr->setScale(1.3f);
        m_tileFrameSpr->setPosition(131, 67);
    }
    else
        m_tileFrameSpr->setPosition(93, 56);
}

/**
 * The pictures are those of the first node in the layout's root. They keep their order and their place; the
 * answer is the number that follows the last one's.
 */
int BuildNode::handOverPictures(int number)
{
    Node* root = m_mainNode && m_mainNode->getChildrenCount() ? m_mainNode->getChildren().front() : nullptr;
    Node* container = root && root->getChildrenCount() ? root->getChildren().front() : nullptr;
    if (!container)
        return number;
    // A copy, because a picture that is handed over leaves the container, which would upset a walk
    // over its live list.
    const std::vector<Node*> pictures = container->getChildren();
    for (Node* picture : pictures)
    {
        auto* sprite = dynamic_cast<Sprite*>(picture);
        if (!sprite || sprite->getParent() != container) // the skin has taken some along
            continue;
        // Only pictures that are handed over use up a number: three of them from 5 on take 5 to 7,
        // and the answer is 8.
        putPicture(sprite, number);
        ++number;
    }
    return number;
}

void BuildNode::takePlace(int x, int y, Node* effectLayer, Node* bubbleLayer, Node* batch, int zOrder,
                          Node* blendBatch)
{
    m_parentX = x;
    m_parentY = y;
    m_parentLayer = effectLayer;
    m_upLayer = bubbleLayer;
    m_batchNode = batch;
    m_blendBatchNode = blendBatch;
    m_zOrder = zOrder;
    if (m_lvLabel && m_lvNode)
    {
        // The label is not a child of the layout, so the place it would have there is shifted by
        // that of the building.
        m_lvLabel->setPosition(m_lvNode->getPosition());
        m_lvLabel->moveBy(x, y);
    }
    m_upEffectNode->setPosition(corner());
    m_centerNode->setPosition(
        corner() + Point(static_cast<float>(m_mainNodeW / 2), static_cast<float>(m_mainNodeH / 2)));
    // Without an effect layer the positions are set but nothing is attached, and leavePlace
    // returns early by the same test.
    if (!m_parentLayer)
        return;
    m_parentLayer->addChild(m_upEffectNode);
    m_parentLayer->addChild(m_centerNode);
}

void BuildNode::leavePlace()
{
    if (!m_parentLayer)
        return;
    hideUping();
    m_upEffectNode->removeFromParent();
    m_centerNode->removeFromParent();
}

void BuildNode::removePictures()
{
    if (m_sprArray)
    {
        // The sprites hang in the batch and not below this node, so they would outlast it if they
        // were not taken out one by one.
        for (RefObject* sprite : *m_sprArray)
            static_cast<Sprite*>(sprite)->removeFromParent();
    }
    m_sprArray = ValueArray::create();
    m_tileSpr = nullptr;
    m_tileFrameSpr = nullptr;
    m_glowSpr = nullptr;
    m_isLockJump = false;
    if (m_lvLabel)
        m_lvLabel->removeFromParent();
}

// More than a question: when the boost has run out, this also takes the glow out of the list and
// the batch and hides its particles.
bool BuildNode::isBoosted(const FunBuildInfo& building)
{
    const int left = static_cast<int>(building.effectTime - worldTime());
    if (left > 0 && building.effectTime > 0)
        return true;
    if (m_glowSpr)
    {
        m_sprArray->remove(m_glowSpr);
        m_glowSpr->removeFromParent();
    }
    m_glowSpr = nullptr;
    onHideSpeParticle();
    return false;
}

void BuildNode::checkIncreasedStatus()
{
    const FunBuildInfo* building = record();
    // isBoosted has to be asked before m_glowSpr, because it is what removes a glow whose time is
    // over. A glow that is still there then ends the call, so repeated notices do not add a second
    // one.
    if (!building || !isBoosted(*building) || m_glowSpr || !m_batchNode)
        return;
    const BoostGlow glow = boostGlow();
    m_glowSpr = Sprite::create();
    CCCommonUtils::makeEffectSpr(m_glowSpr, "Gain_%d.png", glow.frameCount, 0.1f);
    m_glowSpr->setScale(glow.scale);
    m_glowSpr->setPosition(glow.position);
    m_glowSpr->setOpacity(175);
    m_batchNode->addChild(m_glowSpr, glow.zOrder);
    // Listed with the pictures, so that removePictures takes the glow along.
    m_sprArray->add(m_glowSpr);
    showSpeParticles({"IncreasedGlow_1", "IncreasedGlow_2"}, glow.sparks);
}

void BuildNode::place(Sprite* sprite, Node* batch, int number)
{
    if (!batch)
        return;
    // Keeps the sprite alive between its two parents: the old one may hold the last reference to
    // it.
    const CCSafeObject<Sprite> kept(sprite);
    // Without cleanup, so that actions running on the sprite survive the move.
    if (sprite->getParent())
        sprite->removeFromParent(false);
    if (Texture* texture = sprite->getTexture())
        texture->setSmooth(true);
    // Each building has a thousand numbers to itself: with m_zOrder 3, number 12 becomes 3012. As
    // long as the numbers stay below 1000, the pictures of one building are not mixed with those
    // of the next.
    batch->addChild(sprite, m_zOrder * 1000 + number);
    if (!m_sprArray->contains(sprite))
        m_sprArray->add(sprite);
}

// The slot, or -1 for none. A place has its slot as its key, which must lie between 6 and 53; a
// building has it in its record, where only the lower bound is checked.
int BuildNode::getCurPos()
{
    if (isPlace())
        return m_buildingKey >= 6 && m_buildingKey <= 53 ? m_buildingKey : -1;
    const FunBuildInfo* building = record();
    return building && building->pos >= 6 ? building->pos : -1;
}

void BuildNode::showTmpBuild(int type)
{
    // The last preview goes first, so that no more than one child carries previewTag and
    // hideTmpBuild finds the right one.
    hideTmpBuild();
    if (BuildNode* preview = makePreview(type))
        addChild(preview, 0, previewTag);
}

void BuildNode::hideTmpBuild()
{
    if (auto* preview = dynamic_cast<BuildNode*>(getChildByTag(previewTag)))
    {
        // Told before it is removed, because initPreview gives the preview's pictures to the
        // batch, where removeChild does not reach them.
        preview->onBuildDelete();
        removeChild(preview);
    }
}

bool BuildNode::initPreview(int type, int x, int y, Node* batch, int zOrder, Node* blendBatch,
                            int firstNumber)
{
    takeBackPictures();
    const std::string layout = layoutOf(rowOf(type)->getText("pic"), 1);
    LOG_INFO("ccbName = %s", layout.c_str());
    loadLayout(layout);
    m_parentX = x;
    m_parentY = y;
    m_batchNode = batch;
    m_zOrder = zOrder;
    m_blendBatchNode = blendBatch;
    // Comes after the batch and the z order are set, since place works with both.
    handOverPictures(firstNumber);
    showLevel(false);
    return true;
}

void BuildNode::unLockTile(RefObject* slot)
{
    // The notice reaches every node that is listening, so each compares the number it carries with
    // its own key, as the other handlers here do.
    if (numberIn(slot, -1) != m_buildingKey || !m_tileSpr)
        return;
    // Made transparent before it is made visible, so the tile does not flash up ahead of its fade,
    // which begins after 1.6 seconds.
    m_tileSpr->setOpacity(0);
    m_tileSpr->setVisible(true);
    m_tileSpr->runAction(Sequence::create(DelayTime::create(1.6f), FadeIn::create(1)));
}

/** The levels at which a building changes its look lead from one stage to the next. */
int BuildNode::pictureStage() const
{
    const FunBuildInfo& building = *record();
    const std::vector<std::string>& levels = building.picOrder;
    if (levels.empty())
        return 1;
    // Each level in the list is the last one of its stage. With 5, 10 and 20, level 5 is still
    // stage 1, level 6 is stage 2, and level 21, beyond the whole list, gets lastStage, 5, and not
    // 4.
    int stage = 1;
    for (const std::string& level : levels)
    {
        if (wholeOf(level) >= building.level)
            return std::min(stage, lastStage);
        ++stage;
    }
    return lastStage;
}

// Taps

void BuildNode::ccTouchEnded(Touch* /*touch*/)
{
    if (!m_canClick)
        return;
    m_clickType = 0;
    BuildingController* buildings = controller();
    if (!buildings->m_moveMode)
    {
        // Taken back before the delay, so that a quick second tap within the 0.1 seconds is not
        // accepted.
        m_canClick = false;
        setGary();
        scheduleOnce(&BuildNode::onClickThis, 0.1f);
        return;
    }
    const int slot = getCurPos();
    // In move mode the first tap needs a building that can move. The second needs another slot
    // that can change with the first. Once two are chosen, further taps do nothing.
    const std::vector<int>& chosen = buildings->m_movePositions;
    if (slot > 0 &&
        (chosen.empty() ? canMove()
                        : chosen.size() == 1 && chosen.front() != slot && canChangeWith(chosen.front())))
        buildings->SetMoveBuildPos(slot);
}

// The pressed look and the highlight

void BuildNode::playShadow()
{
    for (Node* picture : partsOf(m_spr, m_skinSpr))
        pulse(picture, HighlightIn::create(0.5f), HighlightOut::create(0.5f));
    if (m_buildingKey == FunBuildController::wallKey) // its pictures are those of its own node
        post("msg_play_shadow");
}

void BuildNode::stopShadow()
{
    for (Sprite* picture : {m_spr.getObject(), m_skinSpr.getObject()})
    {
        if (!picture)
            continue;
        picture->stopActionByTag(highlightTag);
        // The action may be stopped at any strength of the highlight, so it is switched off here
        // as well.
        picture->setHighlighted(false);
    }
    if (m_buildingKey == FunBuildController::wallKey)
        post("msg_stop_shadow");
}

void BuildNode::playBuildShadow(RefObject* key)
{
    if (numberIn(key, -1) != m_buildingKey)
        return;
    for (Node* picture : partsOf(m_spr, m_skinSpr))
        pulse(picture, TintTo::create(0.5f, {107, 205, 26}), TintTo::create(0.5f, {255, 255, 255}));
}

void BuildNode::stopBuildShadow(RefObject* key)
{
    if (numberIn(key, -1) != m_buildingKey)
        return;
    // Serves for the tint too, because both pulses run under highlightTag. It does not bring back
    // the colour, which is why the pictures are set to white below.
    stopShadow();
    for (Sprite* picture : {m_spr.getObject(), m_skinSpr.getObject()})
    {
        if (picture)
            picture->setColor({255, 255, 255});
    }
}

/** Where a point must come to between two corners; 0 on an axis where it stands well. */
Point BuildNode::fitBetween(const Point& point, const Point& low, const Point& high)
{
    const Size window = Director::shared()->getWinSize();
    const auto fit = [](float value, float least, float most, float middle)
    {
        // Both can be true only when least lies above most, so that no value would satisfy the two
        // corners. The middle of the window is the answer then.
        if (value < least && value > most)
            return std::trunc(middle);
        // With least 100 and most 600, a value of 40 gives 100, 700 gives 600, and 300 gives 0
        // because it can stay.
        return std::trunc(value < least ? least : value > most ? most : 0);
    };
    return {fit(point.x, low.x, high.x, window.width / 2), fit(point.y, low.y, high.y, window.height / 2)};
}

// Moving buildings

bool BuildNode::takesPartInMove()
{
    // Guards the handlers below, which use the frame unchecked: removePictures sets it to null. A
    // place joins in only while its tile can be seen.
    return m_tileFrameSpr && getCurPos() >= 0 && (!isPlace() || m_tileSpr->isVisible());
}

/** Green and beating: this place can be chosen. */
void BuildNode::pulseTileFrame()
{
    const bool isSmall = moveGroup(getCurPos()) == 1;
    // Without this a second pulse would run against the first. ScaleTo names absolute sizes, so
    // one that was cut off halfway still comes back to its resting size.
    m_tileFrameSpr->stopAllActions();
    m_tileFrameSpr->runAction(RepeatForever::create(Sequence::create(
        ScaleTo::create(0.5f, isSmall ? 1.15f : 1.5f), ScaleTo::create(0.5f, isSmall ? 1.f : 1.3f))));
    m_tileFrameSpr->setColor({0, 255, 0});
    m_tileFrameSpr->setVisible(true);
}

void BuildNode::onMoveBuild(RefObject* slot)
{
    if (!takesPartInMove())
        return;
    // Every node works out its own part from the same choice. With nothing chosen, those that can
    // move begin to beat. The chosen one turns red. With one chosen, those that cannot change with
    // it stop, places that can begin to beat, and buildings that can stay as they are.
    const size_t chosen = controller()->m_movePositions.size();
    const int other = numberIn(slot, -1);
    if (chosen == 0)
    {
        if (canMove())
            pulseTileFrame();
    }
    else if (other == getCurPos())
        m_tileFrameSpr->setColor({255, 0, 0});
    else if (chosen == 1)
    {
        if (!canChangeWith(other))
            onCancelMoveBuild();
        else if (isPlace())
            pulseTileFrame();
    }
}

void BuildNode::onCancelLastMoveBuild(RefObject* slot)
{
    // Only the colour has to go back, since turning red did not stop the beat.
    if (takesPartInMove() && numberIn(slot, -1) == getCurPos())
        m_tileFrameSpr->setColor({0, 255, 0});
}

void BuildNode::onCancelMoveBuild(RefObject* /*unused*/)
{
    if (!takesPartInMove())
        return;
    m_tileFrameSpr->stopAllActions();
    m_tileFrameSpr->setVisible(false);
}

// The site

void BuildNode::setTime(int secondsLeft, bool force)
{
    const FunBuildInfo* building = record();
    const bool isAtWork = building && (building->state == FunBuildInfo::upgrading ||
                                       building->state == FunBuildInfo::demolishing);
    // The flag keeps the site from being built anew at each call while the work goes on. It is
    // cleared when no time is left, and the site and the bubble go with it.
    if (isAtWork && !m_isUpingShown)
    {
        m_isUpingShown = true;
        showUping();
    }
    else if (m_isUpingShown && secondsLeft <= 0)
    {
        m_isUpingShown = false;
        hideUping();
        removeBubble();
        tellGuide("BU_", type(), "_cd");
    }
    if (secondsLeft > 0 && !force)
        return;
    onCheckOutPut();
    refreshLevel();
}

bool BuildNode::showsWork() const
{
    // Flat types have no m_buildCCB even while work goes on, so the flag has to be asked as well.
    return m_isUpingShown || m_buildCCB;
}

void BuildNode::refreshLevel()
{
    const FunBuildInfo* building = record();
    if (m_lvLabel && building)
        m_lvLabel->setString(std::to_string(building->level));
}

void BuildNode::showUping()
{
    m_upEffectNode->removeAllChildren();
    const FunBuildInfo* building = record();
    if (building && building->goldUpgradePending)
    {
        showBoughtUpgrade();
        // A bought upgrade shows no site or bubble while the answer is awaited. If none comes
        // within 60 seconds, onResetDirc clears the pending mark; addFeast calls that off.
        scheduleOnce(&BuildNode::onResetDirc, 60);
        return;
    }
    addSite();
    playTimeline("Update");
    addBubble();
}

void BuildNode::addSite()
{
    const bool isMainCity = type() == mainCity;
    const auto middle = static_cast<float>(m_mainNodeW / 2);
    // Null for the flat types, which still get their dust and whatever glow makeSiteGlow gives.
    m_buildCCB = isMainCity || hasSite(type()) ? BuildCCB::create(isMainCity ? 1 : 0) : nullptr;
    if (m_buildCCB)
    {
        m_buildCCB->setPosition(middle, isMainCity ? 90 : static_cast<float>(m_mainNodeH / 2));
        m_upEffectNode->addChild(m_buildCCB);
    }
    if (Node* glow = makeSiteGlow())
    {
        glow->setAnchorPoint(Point(0.5f, 0.5f));
        glow->setPosition(middle, isMainCity ? 180 : 68);
        m_upEffectNode->addChild(glow);
    }
    if (isMainCity)
    {
        m_upEffectNode->addChild(makeDust(middle - 30, -70, false));
        m_upEffectNode->addChild(makeDust(middle - 70, -70, true));
        m_upEffectNode->addChild(makeDust(middle, -40, true));
        m_upEffectNode->addChild(makeDust(middle + 100, 10, true));
    }
    else
    {
        m_upEffectNode->addChild(makeDust(middle + 30, -40, false));
        m_upEffectNode->addChild(makeDust(middle - 10, -40, true));
    }
}

void BuildNode::hideUping()
{
    if (m_buildCCB)
        m_buildCCB->removeFromParent();
    // showsWork takes an m_buildCCB that is still set for work in progress.
    m_buildCCB = nullptr;
    m_upEffectNode->removeAllChildren();
}

void BuildNode::changeBg()
{
    hideUping();
}

/** The server has not answered: the building can be tapped again. */
void BuildNode::onResetDirc(float /*unused*/)
{
    if (FunBuildInfo* building = record())
        building->goldUpgradePending = false;
}

// The arrow that offers an upgrade

bool BuildNode::canPayUpgrade(int queueType) const
{
    const FunBuildInfo* building = record();
    // The effect is a percentage: 25 gives a speed of 1.25, and 1000 seconds become 800.
    const float speed = 1 + CCCommonUtils::getEffectValueByNum(EffectId::buildSpeed) / 100;
    const int seconds = static_cast<int>(static_cast<float>(building->time) / speed);
    // The length counts here too, since a queue has to be able to take a job of that many seconds.
    // This is asked before the costs are compared.
    if (QueueController::getInstance()->canMakeItemByType(queueType, seconds) == noQueue)
        return false;
    const ResourceInfo& own = GlobalData::shared()->resourceInfo;
    if (own.silver < building->silver || own.wood < building->wood || own.food < building->food ||
        own.stone < building->stone || own.iron < building->iron)
        return false;
    return BuildingController::hasItems(*building);
}

void BuildNode::onPlayUpIcon()
{
    if (!m_arrSpr || !m_arrSpr->isVisible())
        return;
    // MoveBy starts from where the arrow stands, so it is put at its base height first. The hops
    // add up to 10 - 10 + 5 - 5 = 0, which brings it back there after each round.
    m_arrSpr->setPositionY(m_arrBaseY);
    m_arrSpr->runAction(RepeatForever::create(Sequence::create(
        DelayTime::create(1), MoveBy::create(0.1f, Point(0, 10)), MoveBy::create(0.1f, Point(0, -10)),
        MoveBy::create(0.1f, Point(0, 5)), MoveBy::create(0.1f, Point(0, -5)))));
}

void BuildNode::stopUpIcon()
{
    if (!m_arrSpr)
        return;
    m_arrSpr->stopAllActions();
    m_arrSpr->setPositionY(m_arrBaseY);
}

void BuildNode::playCompleteSound(float /*unused*/)
{
    SoundController::sharedSound()->playEffects("city_complete");
}

bool BuildNode::isCanRecState() const
{
    const int queue = CCCommonUtils::getQueueTypeByBuildType(type());
    return queue > 0 && QueueController::getInstance()->getCanRecQidByType(queue) != noQueue;
}

/** Stars round the building, and rockets for a great one. */
void BuildNode::addFeast(bool isGreat)
{
    // The feast ends the wait that showUping began, so the reset is no longer wanted.
    unschedule(&BuildNode::onResetDirc);
    m_centerNode->stopAllActions();
    // Clears what is left of an earlier feast, and with it any forge flames, which are given the
    // same node as their parent.
    m_centerNode->removeAllChildren();
    if (isGreat)
    {
        for (const Point& place : {Point(-140, 130), Point(0, 300), Point(100, 150)})
            addParticles(m_centerNode, "Fireworks_", 4, place);
    }
    addParticles(m_centerNode, "CollectionOut_", 8);
}

// Effects

void BuildNode::onPlaySpeEffect(bool show)
{
    // A copy, so that m_speSpr can be treated along with the others without being added to the
    // member.
    std::vector<CCSafeObject<Sprite>> sprites = m_speSprs;
    if (m_speSpr)
        sprites.push_back(m_speSpr);
    for (Sprite* sprite : sprites)
    {
        if (show)
        {
            sprite->setOpacity(0);
            sprite->setVisible(true);
        }
        sprite->runAction(show ? static_cast<Action*>(FadeIn::create(2)) : FadeOut::create(2));
    }
    // The sprites stay visible until their fade of 2 seconds is over. onShowSpeEffect reads
    // m_isShowState only then, so a state that has changed in the meantime wins.
    if (!show)
        scheduleOnce(&BuildNode::onShowSpeEffect, 2);
}

void BuildNode::onShowSpeEffect(float /*unused*/)
{
    if (m_speSpr)
        m_speSpr->setVisible(m_isShowState);
    for (Sprite* sprite : m_speSprs)
        sprite->setVisible(m_isShowState);
}

void BuildNode::flyGain(int amount, int fontSize)
{
    if (m_upEffectNode)
        CCCommonUtils::flyUiResText("+" + std::to_string(amount), m_upEffectNode, {70, 60}, {0, 255, 0},
                                    FloatingTypeEnum::shortRise, fontSize);
}

void BuildNode::onFlyOutPut(float /*unused*/)
{
    if (record())
        flyGain(controller()->getOutPut(m_buildingKey), 23);
}

void BuildNode::showFlyOut(float /*unused*/)
{
    // Cut to a whole number: 0.5 a second over 7 seconds gives 3. Less than 1 shows nothing.
    const int amount = static_cast<int>(controller()->getOutPutPerSecond(m_buildingKey) *
                                        static_cast<float>(m_harvestSeconds));
    if (amount > 0)
        flyGain(amount, 28);
}

std::vector<std::string> BuildNode::numbered(const char* stem, int first, int last)
{
    // Both ends count, so "Smoke_" from 1 to 2 gives Smoke_1 and Smoke_2. A last number below the
    // first gives an empty list.
    std::vector<std::string> names;
    for (int number = first; number <= last; ++number)
        names.push_back(stem + std::to_string(number));
    return names;
}

Point BuildNode::corner() const
{
    return {static_cast<float>(m_parentX), static_cast<float>(m_parentY)};
}

void BuildNode::addParticleToBatch(ParticleSystem* particle)
{
    m_parVec.add(particle, m_parentLayer);
}

void BuildNode::addSpeParticleToBatch(ParticleSystem* particle)
{
    m_speParVec.add(particle, m_parentLayer);
}

void BuildNode::addForgeFireParToBatch(ParticleSystem* particle)
{
    // A particle that was not taken is left alone. One that was burns for half a second and then
    // removes itself, so nobody has to put it out.
    if (!m_forgeParVec.add(particle, m_centerNode))
        return;
    particle->setAutoRemoveOnFinish(true);
    particle->setDuration(0.5f);
}

void BuildNode::showParticles(const std::vector<std::string>& names, const Point& offset)
{
    for (const std::string& name : names)
        addParticleToBatch(ParticleController::createParticle(name, corner() + offset));
}

void BuildNode::showSpeParticles(const std::vector<std::string>& names, const Point& offset)
{
    for (const std::string& name : names)
        addSpeParticleToBatch(ParticleController::createParticle(name, corner() + offset));
}

void BuildNode::showForgeFire(float /*unused*/)
{
    onHideForgeFirePar();
    // The place is counted from m_centerNode, the parent of these flames. showParticles has to add
    // corner() because its particles hang in the parent's layer.
    for (const std::string& name : numbered("SmithyFire_", 1, 4))
        addForgeFireParToBatch(ParticleController::createParticle(name, {0, -20}));
}

/** At work. */
void BuildNode::showWorkshop()
{
    showSpeParticles(numbered("ManualWorkshop_", 1, 4), {93, 48});
    showSpeParticles(numbered("ManualWorkshop_", 5, 6), {93, 68});
    showSpeParticles(numbered("Smoke_", 1, 2), {22, 160});
}

void BuildNode::onShowParticleByType(int kind)
{
    const auto middle = static_cast<float>(m_mainNodeW / 2);
    switch (kind)
    {
    case 1:
        showParticles(numbered("Collection_Loop_", 1, 4), {middle, 100});
        break;
    case 2:
        onPlayParticle();
        break;
    case 4:
        showParticles(numbered("Treatment_", 1, 2), {middle, 100});
        break;
    case 5:
        showParticles(numbered("UiFireBarbecue_", 1, 3), {middle, 60});
        break;
    case 7:
        showWorkshop();
        break;
    default:
        break;
    }
}

// Notices

void BuildNode::observe(bool on)
{
    struct Notice
    {
        const char* name;
        NoticeHandler handler;
    };
    // One table serves both directions, so a notice added here is also given up on leaving. One
    // that was only added would leave the centre with a handler for a node that may be gone.
    static const Notice notices[] = {
        {FunBuildController::removeState, &BuildNode::onRemoveBuildState},
        {FunBuildController::showTimeBar, &BuildNode::onShowBuildState},
        {BuildingController::unlockTile, &BuildNode::unLockTile},
        {QueueController::quickTroops, &BuildNode::quickProduceTroop},
        {FunBuildController::showEffect, &BuildNode::buildFunctionEffect},
        {"msg_show_skill_harvest", &BuildNode::showHarvestAni},
        {"msg_show_fort_skill_effect", &BuildNode::playFortSkillEffect},
        {BuildingController::moveBuild, &BuildNode::onMoveBuild},
        {BuildingController::cancelLastMoveBuild, &BuildNode::onCancelLastMoveBuild},
        {BuildingController::cancelMoveBuild, &BuildNode::onCancelMoveBuild},
        {"msg_play_build_shadow", &BuildNode::playBuildShadow},
        {"msg_stop_build_shadow", &BuildNode::stopBuildShadow},
    };
    CCSafeNotificationCenter* centre = CCSafeNotificationCenter::sharedNotificationCenter();
    for (const Notice& notice : notices)
    {
        if (on)
            centre->addObserver(this, notice.handler, notice.name);
        else
            centre->removeObserver(this, notice.name);
    }
}

void BuildNode::onEnter()
{
    CCAniNode::onEnter();
    observe(true);
}

void BuildNode::onExit()
{
    // The reverse of onEnter: the notices stop before the base class leaves the stage.
    observe(false);
    CCAniNode::onExit();
}

void BuildNode::onShowBuildState(RefObject* key)
{
    if (numberIn(key, -1) == m_buildingKey)
        addBubble();
}

void BuildNode::buildFunctionEffect(RefObject* key)
{
    // checkIncreasedStatus both adds and removes the glow, so the same notice serves the beginning
    // and the end of a boost.
    if (numberIn(key, -1) == m_buildingKey)
        checkIncreasedStatus();
}

void BuildNode::showHarvestAni(RefObject* seconds)
{
    // Kept for showFlyOut, which multiplies the output per second by it. Negative numbers become
    // 0, for which no gain is shown.
    if (record())
        m_harvestSeconds = std::max(numberIn(seconds), 0);
}
