/*
 * Moves and zooms a large layer, m_touchLayer, behind the window, and runs what belongs to that
 * view: the pointing hand, sun and weather, flying gains and calls to single buildings. A place on
 * the layer is turned into a layer position by layerPosition, and the viewport then carries the
 * move out. Animated moves hold the viewport's moveLocked, and a one-shot timer lifts it a little
 * after the move ends. Buildings are looked up by key or slot for each call, and one that is not
 * found is passed over.
 */
#include "scene/cropscene/CameraScene.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCRapidXMLParser.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/NumberLists.h"
#include "Ext/ScalarIn.h"
#include "Ext/ZVViewport.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/Easings.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "scene/cropscene/BuildNode.h"
#include "scene/cropscene/FlyAddEffect.h"
#include "scene/cropscene/FlyCell.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/Particles.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

namespace
{
/** The building that the next level of the main city waits for, by the row's "guard"; 0 when none does. */
int findHindrance(const char* table, const char* id)
{
    const ValueDict* row = LocalController::shared()->DBXMLManager()->getGroupByKey(table)->dict(id);
    const int cityLevel = FunBuildController::getInstance()->getMainCityLv();
    const auto& buildings = GlobalData::shared()->buildingMap;
    // Entries are split by "|", and each is a city level, a comma and the wanted buildings. With
    // "7,403005" and a city at level 7, the key is 403000 and the wanted level 403005 - 403000 =
    // 5, so a building at level 4 is the answer. A building that the map does not hold is passed
    // over.
    for (const std::string& entry : CCCommonUtils::splitString(row->getText("guard"), "|"))
    {
        const std::vector<std::string> parts = CCCommonUtils::splitString(entry, ",");
        if (parts.size() < 2 || wholeOf(parts[0]) != cityLevel)
            continue;
        for (const int wanted : numbersOf(parts[1]))
        {
            const int key = wanted / 1000 * 1000;
            const auto building = buildings.find(key);
            if (building != buildings.end() && building->second.level < wanted - key)
                return key;
        }
        // Only the first entry for the city's level counts, so later ones are not read even if
        // this one is fulfilled.
        return 0;
    }
    return 0;
}

float degrees(float radians)
{
    return radians * 180 / std::numbers::pi_v<float>;
}
} // namespace

CameraScene::CameraScene() = default;
CameraScene::~CameraScene() = default;

void CameraScene::leaveStage()
{
    m_exited = true;
    if (GlobalData::shared()->hudCreated)
        UIComponent::getInstance()->updateBuildState(false, 0);
    setTouchEnabled(false);
    unscheduleAllSelectors();
    for (const Notice& notice : notices())
        CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(this, notice.name);
    if (m_weatherParticle)
        m_weatherParticle->removeFromParent();
    // showWeather does nothing while this is set, so it must be cleared for weather to start
    // again.
    m_weatherParticle = nullptr;
}

void CameraScene::setUnMoveScence(bool locked)
{
    if (m_viewPort)
        m_viewPort->moveLocked = locked;
}

bool CameraScene::getUnMoveScence() const
{
    return m_viewPort && m_viewPort->moveLocked;
}

float CameraScene::getTouchLayerScale() const
{
    return m_touchLayer->getScale();
}

/** The layer scales about its anchor, but stands by its lower-left corner. */
Point CameraScene::anchorShift(float scale) const
{
    // With the anchor at 1000 points and a scale of 0.8 the drawn corner lies 200 points further
    // in than the position says. At scale 1 the shift is zero.
    return m_touchLayer->getAnchorPointInPoints() * (1 - scale);
}

Point CameraScene::onGetSceenPt(float x, float y) const
{
    // From a place on the layer to a point in the window. Place 500 at scale 0.8, with a shift of
    // 200 and the layer at -300, gives 400 + 200 - 300 = 300.
    const float scale = getTouchLayerScale();
    return Point(x, y) * scale + anchorShift(scale) + m_touchLayer->getPosition();
}

/** Where the layer must stand to show the place there. Remembers both in whole points. */
Point CameraScene::layerPosition(float x, float y, const Point& windowPoint, float scale)
{
    // Solves the sum of onGetSceenPt for the layer's position: to show place 500 at window point
    // 300 with scale 0.8 and shift 200, the layer goes to 300 - 400 - 200 = -300. The place is cut
    // to whole points before it is scaled, so the result can be slightly off for fractional input.
    const Point shift = anchorShift(scale);
    m_targetX = static_cast<int>(x);
    m_targetY = static_cast<int>(y);
    m_targetLayerX = static_cast<int>(windowPoint.x - static_cast<float>(m_targetX) * scale - shift.x);
    m_targetLayerY = static_cast<int>(windowPoint.y - static_cast<float>(m_targetY) * scale - shift.y);
    return {static_cast<float>(m_targetLayerX), static_cast<float>(m_targetLayerY)};
}

void CameraScene::scaleTo(float scale, float duration)
{
    m_touchLayer->runAction(ScaleTo::create(duration, scale));
}

/** Where the layer must stand to show the place as the anchor type asks. Leaves the layer at the scale of the
 * move's end. */
Point CameraScene::takeAim(float x, float y, int anchorType, float& scale, bool& bound)
{
    const Size window = Director::shared()->getWinSize();
    // Shares of the window, from its lower-left corner. In a window of 1000 by 2000, type 1 aims
    // at 310, 1260, types 2 and 4 at the centre, and other types at 310, 1100.
    Point aim(0.31f, anchorType == 1 ? 0.63f : 0.55f);
    if (anchorType == 2 || anchorType == 4)
        aim = {0.5f, 0.5f};
    if (anchorType == 4)
    {
        // Type 4 keeps the present zoom, whatever scale the caller passed. The caller gets both
        // changed values back through the references.
        scale = getTouchLayerScale();
        bound = bound || y >= 1000;
    }
    // Stands after the anchor types so that it overrides them too. The lower limit below can still
    // raise it: a bound move with a minimum zoom of 0.9 ends at 0.9.
    if (m_guideEndZoom)
        scale = 0.8f;
    if (bound) // a tablet's window may be higher than the whole scene
        scale = std::max(scale, m_viewPort->getMinZoom());
    m_touchLayer->setScale(scale);
    return layerPosition(x, y, {window.width * aim.x, window.height * aim.y}, scale);
}

void CameraScene::onMoveToPosDir(float x, float y, float windowX, float windowY, float duration, bool bound)
{
    if (getUnMoveScence())
        return;
    const Point place = layerPosition(x, y, {windowX, windowY}, getTouchLayerScale());
    const bool animated = duration > 0;
    // The lock is taken only for an animated move, since only then does the timer below release
    // it. A move of 0.5 seconds is locked for 0.6, so the lock outlasts the movement, and further
    // calls in that time are ignored.
    setUnMoveScence(animated);
    m_viewPort->updatePosition(place, animated, duration, bound, false);
    if (animated)
        scheduleOnce(&CameraScene::onEnableMoveScence, duration + 0.1f);
}

void CameraScene::onEnableMoveScence(float /*unused*/)
{
    setUnMoveScence(false);
}

/** What stands further down in the layout lies in front. */
void CameraScene::numberChildren(const Node* ground)
{
    // Numbers run from 1 in the order of the list. Order of arrival decides between children of
    // the same z order, so a different z order still wins.
    unsigned order = 0;
    for (Node* child : ground->getChildren())
        child->setOrderOfArrival(++order);
}

void CameraScene::addToMovingLayer(Node* node)
{
    m_touchLayer->addChild(node);
}

// The camera to return to

void CameraScene::onSaveCurPos(RefObject* /*unused*/)
{
    m_hasSavedPos = true;
    // Scale and position belong together, as the position only shows the same view at that scale.
    // There is one saved view, and saving again replaces it.
    m_oldScale = getTouchLayerScale();
    m_oldX = m_touchLayer->getPositionX();
    m_oldY = m_touchLayer->getPositionY();
}

void CameraScene::onGoBackOldPos(RefObject* /*unused*/)
{
    onResetLastBuildId();
    if (!m_hasSavedPos)
        return;
    // The saved view is spent here, even if the hand then keeps the camera where it is.
    m_hasSavedPos = false;
    if (m_flyArrow->isVisible() && m_flyArrowByPlay)
        return;
    constexpr float duration = 0.15f;
    const float scale = getTouchLayerScale();
    setUnMoveScence(true);
    // The layer has the old scale only while the viewport is asked for the bounded move, so that
    // the request is made at the scale the move ends with. The present scale is then put back, and
    // the zoom runs from there alongside the move.
    m_touchLayer->setScale(m_oldScale);
    m_viewPort->updatePosition({m_oldX, m_oldY}, true, duration, true, false);
    m_touchLayer->setScale(scale);
    scaleTo(m_oldScale, duration);
    // The 0.15 seconds of the move and a tenth more, as in onMoveToPosDir.
    scheduleOnce(&CameraScene::onEnableMoveScence, 0.25f);
}

// The hand

void CameraScene::hideFlyArrow(float /*unused*/)
{
    m_flyArrowByPlay = false;
    m_flyArrow->stopAllActions();
    m_flyArrow->setVisible(false);
}

void CameraScene::bobArrow(const Point& way)
{
    // Each round ends where it began, so the hand does not drift. It goes on until the hand's
    // actions are stopped.
    m_flyArrow->runAction(
        RepeatForever::create(Sequence::create(MoveBy::create(0.5f, way), MoveBy::create(0.5f, -way))));
}

void CameraScene::playArrowClickEnd()
{
    if (m_arrowPoints.empty())
        return;
    // The index names the next point, as playArrowClick raises it on each start. With three points
    // it runs 0, 1, 2, and the 3 that follows wraps to 0.
    if (m_arrowIndex >= m_arrowPoints.size())
        m_arrowIndex = 0;
    m_flyArrow->setPosition(m_arrowPoints[m_arrowIndex]);
    playArrowClick();
}

void CameraScene::playArrowClick()
{
    // The hand bobs from where it stands, so a caller must place it first. Two bobs of one second
    // each make two seconds at a point before playArrowClickEnd moves it on.
    ++m_arrowIndex;
    m_flyArrow->setVisible(true);
    m_flyArrow->runAction(Sequence::create(
        Repeat::create(Sequence::create(MoveBy::create(0.5f, {30, 50}), MoveBy::create(0.5f, {-30, -50})), 2),
        VoidCallback::create(this, &CameraScene::playArrowClickEnd)));
}

void CameraScene::stopArrowClick(float /*unused*/)
{
    // Stopping the actions also drops the pending callback, which would otherwise show the hand
    // again at the next point.
    m_flyArrow->stopAllActions();
    m_flyArrow->setVisible(false);
    tellGuide("fengshou1");
}

// What needs attention

void CameraScene::showAttention()
{
    // A reference, so that the writes below clear the shared request. The first case that applies
    // wins: a saved guide step cancels the request, then comes the requested building, then the
    // first one under work in the map's order, and last the one that holds the city back.
    int& wanted = GlobalData::shared()->attentionGuideStep;
    if (!UserDefaults::shared()->getText("guideStep").empty())
    {
        wanted = -1;
        return;
    }
    if (wanted != -1)
    {
        onMoveToBuild(wanted, false);
        wanted = -1;
        return;
    }
    for (const auto& [key, building] : GlobalData::shared()->buildingMap)
    {
        if (building.state == FunBuildInfo::constructing || building.state == FunBuildInfo::upgrading)
        {
            onMoveToBuild(key, false);
            return;
        }
    }
    const Attention attention = attentionRow();
    const int hindrance = findHindrance(attention.table, attention.id);
    if (hindrance == 0 || !isGeneralOnFormationBuilding(hindrance) || !nodeOfBuilding(hindrance))
        return;
    m_attentionZoomStep = 0;
    m_viewPort->applyZoom(1);
    onMoveToBuild(hindrance, false);
    // The zoom waits a little over a second, to give the move to the building time before the
    // steps in showAttention1 begin.
    m_touchLayer->runAction(
        Sequence::create(DelayTime::create(1.05f), VoidCallback::create(this, &CameraScene::showAttention1)));
}

/** One step of a smooth way nearer. */
void CameraScene::showAttention1()
{
    const float scale = m_touchLayer->getScale();
    // Starting at 1, the ninth step of 0.04 reaches 1.36, and the call after it stops here.
    if (scale > 1.35f)
        return;
    // The centre is fixed on the first step only, once relative to the layer and once in the
    // window, so the later steps keep zooming about the same point although the layer has changed
    // meanwhile.
    if (m_attentionZoomStep == 0)
    {
        const Point centre = Director::shared()->getWinCentre();
        m_viewPort->setNSZoomCenter(centre - m_touchLayer->getPosition());
        m_viewPort->setWSZoomCenter(centre);
    }
    ++m_attentionZoomStep;
    m_viewPort->applyZoom(scale + 0.04f);
    m_touchLayer->runAction(
        Sequence::create(DelayTime::create(0.01f), VoidCallback::create(this, &CameraScene::showAttention1)));
}

/** The light of the watch tower. */
void CameraScene::addWatchGlow(int z)
{
    Sprite* beam = CCLoadSprite::createSprite("watch_golw.png");
    // Anchored at the middle of its left edge, the beam turns about its end like a hand of a
    // clock.
    beam->setAnchorPoint({0, 0.5f});
    beam->setScale(15, 3);
    beam->setPosition(1462, 1745);
    m_touchLayer->addChild(beam, z);
    // The last turn takes no time and sets the angle from 360 back to 0, so that every round
    // starts alike. The fading runs beside it in a rhythm of its own, one second against four.
    beam->runAction(RepeatForever::create(
        Sequence::create(RotateTo::create(2, 180), RotateTo::create(2, 360), RotateTo::create(0, 0))));
    beam->runAction(
        RepeatForever::create(Sequence::create(FadeTo::create(0.5f, 200), FadeTo::create(0.5f, 100))));
}

// Sun, snow and rain

void CameraScene::showSunshine()
{
    if (!m_isDay || m_isRaining)
        return;
    // Old flares and the old timer go first, so that calling this again does not double them.
    m_sunNode->removeAllChildren();
    addParticles(m_sunNode, {"OpticalFlares_4", "OpticalFlares_1", "OpticalFlares_3", "OpticalFlares_5"});
    unschedule(&CameraScene::setSunAngle);
    schedule(&CameraScene::setSunAngle, 1 / 24.f);
}

void CameraScene::hideSunshine()
{
    m_sunNode->removeAllChildren();
    unschedule(&CameraScene::setSunAngle);
}

/** The rays swing as the camera moves below the sun. */
void CameraScene::setSunAngle(float /*unused*/)
{
    if (!m_isDay)
        return;
    const Size window = Director::shared()->getWinSize();
    const float middle = window.width * 0.5f;
    const Point place = sunPlace();
    const Point sun = onGetSceenPt(place.x, place.y);
    // Angles are measured from the vertical: a sun straight above the window's middle gives 0, one
    // as far to the right as it is high gives 45 degrees.
    const float angle = degrees(std::atan2(sun.x - middle, sun.y));
    const float right = degrees(std::atan2(place.x - middle, window.height));
    const float left = degrees(std::atan2(middle, place.y));
    // A straight line between two reference angles: left gives a rotation of 30, right gives 70,
    // and halfway between them 50. Nothing clamps it, so an angle outside the two goes beyond
    // these values.
    m_sunNode->setRotation((angle - left) / (right - left) * 40 + 30);
}

/** With snow the look brings no drops, and one look has no weather at all. */
void CameraScene::showWeather()
{
    const int style = GlobalData::shared()->buildingPicStyle;
    if (m_weatherParticle || style == 1)
        return;
    const Size window = Director::shared()->getWinSize();
    // This style starts dry: it only gets an empty holder in the middle of the window, which
    // showRain fills later. The snow below needs none, which is why clearDrop checks for the
    // holder.
    if (style == 2)
    {
        m_dropNode = Node::create();
        m_dropNode->setPosition(window.width / 2, window.height / 2);
        addChild(m_dropNode);
        return;
    }
    m_weatherParticle = ParticleController::createFightingParticle(
        "snow", 60, {window.width / 2 - 50, window.height + 10}, true);
    if (m_weatherParticle)
        addChild(m_weatherParticle);
}

void CameraScene::showRain()
{
    // Keeps showSunshine from adding flares until clearDrop resets it 65 seconds later.
    m_isRaining = true;
    const Size window = Director::shared()->getWinSize();
    m_weatherParticle = ParticleController::createFightingParticle(
        "rain", 60, {window.width / 2 - 50, window.height + 10}, true);
    if (m_weatherParticle)
        addChild(m_weatherParticle);
    addParticles(m_dropNode, "Drop_", 3);
    scheduleOnce(&CameraScene::clearDrop, 65);
}

void CameraScene::clearDrop(float /*unused*/)
{
    m_isRaining = false;
    if (m_dropNode)
        m_dropNode->removeAllChildren();
}

// Gains

Point CameraScene::fromTop(const Point& windowPoint)
{
    // For a parent whose origin lies at the window's upper edge: in a window 1000 high, a point at
    // 900 becomes -100.
    return {windowPoint.x, windowPoint.y - Director::shared()->getWinSize().height};
}

/** One after the other. */
void CameraScene::sendIcons(const Point& start, const Point& end, int kind, const char* pictures,
                            int frameCount, int count)
{
    UIComponent* hud = UIComponent::getInstance();
    if (!hud || !hud->m_collectNode)
        return;
    SpriteBatch* batch = nullptr;
    // Takes the first sprite batch among the children. If there is none, the icons are made with a
    // null batch.
    for (Node* child : hud->m_collectNode->getChildren())
        if (!batch)
            batch = dynamic_cast<SpriteBatch*>(child);
    for (int i = 0; i < count; ++i)
        if (FlyCell* icon =
                FlyCell::create(start, end, kind, pictures, frameCount, batch, static_cast<float>(i) * 0.2f))
            hud->m_collectNode->addChild(icon);
}

/** How many fly for an amount from a building. */
int CameraScene::iconsFor(int value)
{
    // One per hundred, within limits: 150 gives 2, 750 gives 7 and 5000 gives 10.
    return std::clamp(value / 100, 2, 10);
}

void CameraScene::flyBallEnd(Node* ball)
{
    ball->stopAllActions();
    ball->setVisible(false);
}

/** The last spark of the last burst tells the display. */
void CameraScene::sendTrail(bool isPower, const Point& start, const Point& target, float seconds)
{
    const std::vector<ParticleSystem*> trail = FlyAddEffect::createTrail(isPower);
    for (ParticleSystem* spark : trail)
    {
        spark->setPosition(start);
        addChild(spark);
        std::vector<FiniteTimeAction*> life = {DelayTime::create(0.5f)};
        // The notice sits between the wait and the fading, so it is sent once and while the spark
        // is still visible. It depends on m_flyTroopCount having reached 0 before the last burst
        // is sent.
        if (m_flyTroopCount == 0 && spark == trail.back())
            life.push_back(ObjectCallback::create(this, &CameraScene::onFlyTroopEndToUI,
                                                  BoxedText::create(isPower ? "power" : "exp")));
        life.push_back(FadeOut::create(0.2f));
        life.push_back(NodeCallback::create(this, &CameraScene::onFlyTroopEnd));
        // Moving and fading run side by side, and the spark is gone after 0.7 seconds whatever the
        // flight takes. The easing is fast at first: in a flight of one second about 97 percent of
        // the way is done when the notice goes out at 0.5.
        spark->runAction(EaseExponentialOut::create(MoveTo::create(seconds, target)));
        spark->runAction(Sequence::create(life));
    }
}

void CameraScene::onFlyTroopEnd(Node* spark)
{
    spark->removeFromParent();
}

void CameraScene::onFlyTroopEndToUI(RefObject* gain)
{
    post(textIn(gain) == "power" ? "msg.show.power.particle" : "msg.show.exp.particle");
}

void CameraScene::scheduleHarvestEffect(float /*unused*/)
{
    showHarvestEffect(nullptr);
}

void CameraScene::showHarvestEffect(RefObject* /*unused*/)
{
    // Reading the request also empties it, so that it is served once. "30|1200|800" moves the
    // camera to 1200, 800 and posts "30". A request without exactly three parts is dropped.
    const std::string request = std::exchange(GlobalData::shared()->harvestEffectName, "");
    const std::vector<int> parts = numbersOf(request, "|");
    if (parts.size() != 3) // the seconds and the place
        return;
    onMoveToPos(static_cast<float>(parts[1]), static_cast<float>(parts[2]), 2, 0.5f, 1, true);
    post("msg_show_skill_harvest", std::to_string(parts[0]));
}

// Buildings

void CameraScene::onOpenBuildEnd(int buildKey)
{
    if (!nodeOfBuilding(buildKey))
        onCreateBuild(buildKey);
    // Looked up again, since the node may have just been created, and may still be absent.
    if (BuildNode* building = nodeOfBuilding(buildKey))
        building->changeBg();
}

void CameraScene::onResetBuild(int buildKey)
{
    if (BuildNode* building = nodeOfBuilding(buildKey))
    {
        building->setTime(0, true);
        building->onPlayUpEnd(false);
    }
}

void CameraScene::stopShadow(int buildKey)
{
    if (BuildNode* building = nodeOfBuilding(buildKey))
        building->stopShadow();
}

void CameraScene::showBuildBtns(int buildKey)
{
    if (BuildNode* building = nodeOfBuilding(buildKey))
    {
        onResetLastBuildId();
        // Must come before the click, which it marks as made by code and not by a tap.
        building->onSetClickType();
        building->onClickThis();
    }
}

void CameraScene::showTmpBuild(int slot, int type)
{
    // Remembered because onRemoveTmpBuild is told no slot. Only the latest slot is kept.
    m_tmpBuildSlot = slot;
    if (BuildNode* place = nodeOnSlot(slot))
        place->showTmpBuild(type);
}

void CameraScene::hideTmpBuild(int slot)
{
    if (BuildNode* place = nodeOnSlot(slot))
        place->hideTmpBuild();
}

void CameraScene::onRemoveTmpBuild(RefObject* /*unused*/)
{
    hideTmpBuild(m_tmpBuildSlot);
}
