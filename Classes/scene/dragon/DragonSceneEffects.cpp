/*
 * Drives day, night and weather, moves the view and the arrow for guidance, and sends trails and
 * icons from buildings to the head-up display. Daylight follows the device's clock, while weather
 * changes follow m_readyTicks. Flights start at a building's place in the valley: trails and
 * resource icons have it turned into a screen point, while flyOutPut stays in the layer's
 * coordinates and converts its target instead. The m_flyTroop fields carry start and kind from
 * onFlyTroopParticle to the timed playFlyTroopParticle.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCMathUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "controller/DragonBuildingController.h"
#include "controller/ParticleController.h"
#include "controller/QuestController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/Easings.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/Clock.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "scene/dragon/DragonBuild.h"
#include "scene/dragon/DragonScene.h"
#include "view/popup/hud/UIComponent.h"

#include <cmath>
#include <ctime>

// Weather, where quests and the tutorial point, and what flies to the head-up display.

// Day and night by the device's clock

void DragonScene::checkDayTime(bool /*unused*/)
{
    const auto now = static_cast<time_t>(Clock::now());
    tm time{};
    localtime_r(&now, &time);
    // Day lasts from 6:00 to 17:59, so 18:00 is already night.
    if (time.tm_hour < 6 || time.tm_hour > 17)
    {
        if (m_isDay)
            hideSunshine();
        m_isDay = false;
        return;
    }
    // Must be worked out before m_isDay is set, as it asks for the change from night to day. In
    // the first 60 ticks the flag changes without sunshine.
    const bool dawns = m_readyTicks > 60 && !m_isDay;
    m_isDay = true;
    if (dawns)
        showSunshine();
}

/** The weather may change every 80 seconds; every other time it may rain. */
void DragonScene::stepWeather()
{
    // The lower limit also rules out tick 0, which 80 divides too. Tick 80 brings sunshine, tick
    // 160 rain if the draw is 4 or less, and tick 240 sunshine again.
    if (m_readyTicks <= 70 || m_readyTicks % 80 != 0)
        return;
    if (m_readyTicks % 160 == 0 && CCMathUtils::getRandomInt(0, 9) <= 4)
        showRain();
    else
        showSunshine();
}

// Guidance

void DragonScene::guideEnd(RefObject* /*unused*/)
{
    // The flag stays up for 2 seconds, which covers the zoom that starts after 0.5 and takes
    // another 0.5.
    m_guideEndZoom = true;
    scheduleOnce(&DragonScene::retGuideEnd, 0.5f);
    scheduleOnce(&DragonScene::clearGuideState, 2);
}

void DragonScene::retGuideEnd(float /*unused*/)
{
    // The goal is the spot that already lies in the middle of the screen, so this is a zoom to 0.8
    // and not a journey to another place.
    const Point centre = m_touchLayer->convertToNodeSpace(Director::shared()->getWinCentre());
    onMoveToPos(centre.x, centre.y, 2, 0.5f, 0.8f, true);
}

void DragonScene::checkTileGlow(RefObject* /*unused*/)
{
    QuestController::getInstance()->getRecommendQuest(false);
    m_tileGlowNode->removeAllChildren();
}

void DragonScene::makeCanPlayArrowPoint()
{
    onMoveToPos(2250, 630, 2, 1, 0.7f, true);
    // List and index are reset together, before the arrow is started: an old index would point
    // past the end of the emptied list.
    m_arrowPoints.clear();
    m_arrowIndex = 0;
    playArrowClickEnd();
    scheduleOnce(&DragonScene::stopArrowClick, 10);
}

void DragonScene::addParticleToBatch(ParticleSystem* particle)
{
    m_particleBatches.add(particle, m_particleLayer);
}

// Power and experience

void DragonScene::flyBall(int buildKey, int mode, bool /*unused*/)
{
    const DragonBuild* node = nodeOf(buildKey);
    const FunBuildInfo* building = DragonBuildingController::findBuilding(buildKey);
    if (!node || !building)
        return;
    // A level without an entry counts as power 0.
    const auto atLevel = building->powers.find(building->level);
    const int power = atLevel == building->powers.end() ? 0 : atLevel->second;
    constexpr int researched = 1;
    const Point corner = node->getParent()->getPosition();
    const Size size = node->getContentSize();
    const Point place = onGetSceenPt(corner.x + size.width / 2, corner.y + size.height / 2);
    int kind = onlyPower;
    // Both trails fly when the building has both gains or neither. With oldExp 120 and power 0
    // only experience flies, with oldExp 0 and power 50 only power. The researched mode always
    // keeps to power.
    if (mode != researched && (building->oldExp > 0) == (power > 0))
        kind = experienceAndPower;
    else if (mode != researched && building->oldExp > 0)
        kind = onlyExperience;
    onFlyTroopParticle(static_cast<int>(place.x), static_cast<int>(place.y), kind);
}

void DragonScene::onFlyTroopParticle(int x, int y, int kind)
{
    m_flyTroopX = static_cast<float>(x);
    m_flyTroopY = static_cast<float>(y);
    m_flyTroopType = kind;
    // One round is sent at once by the direct call. The timer's first call then finds 0 and ends
    // the timer.
    m_flyTroopCount = 1;
    playFlyTroopParticle(0);
    schedule(&DragonScene::playFlyTroopParticle, 0.5f);
}

void DragonScene::playFlyTroopParticle(float /*unused*/)
{
    // The timer stops one step after the last round: a count of 3 would send at 0, 0.5 and 1
    // second and stop at 1.5.
    if (m_flyTroopCount < 1)
    {
        unschedule(&DragonScene::playFlyTroopParticle);
        m_flyTroopCount = 0;
        return;
    }
    --m_flyTroopCount;
    const Size window = Director::shared()->getWinSize();
    const Point start(m_flyTroopX, m_flyTroopY);
    // Two separate tests, so that the combined kind sends both trails. In a window of 640 by 960
    // power flies to (320, 880) and experience to (80, 880).
    if (m_flyTroopType != onlyExperience)
        sendTrail(true, start, {std::trunc(window.width / 2), std::trunc(window.height - 80)}, 1);
    if (m_flyTroopType != onlyPower)
        sendTrail(false, start, {80, std::trunc(window.height - 80)}, 1);
}

// Resources

void DragonScene::onFlyOutPut(int buildKey, int amount, int flag)
{
    DragonBuild* building = nodeOf(buildKey);
    if (!building)
        return;
    if (m_flyArrow->isVisible())
        stopArrowClick();
    // Only a flag of -1 has the building play its own part; the icons fly either way.
    if (flag == -1)
        building->onFlyOutPut();
    const Point corner = building->getParent()->getPosition();
    const Point start = onGetSceenPt(corner.x + static_cast<float>(building->m_mainNodeW / 2),
                                     corner.y + static_cast<float>(building->m_mainNodeH / 2));
    sendIcons(fromTop(start), {}, 0, "Food", 5, iconsFor(amount));
}

void DragonScene::makeFlyMc(int kind, Node* node)
{
    constexpr const char* pictures[] = {"fly_money_%d.png", "fly_wood_%d.png", "fly_iron_%d.png"};
    // Kinds count from 1 and the pictures from 0, so this check keeps the index inside the array.
    if (kind < 1 || kind > 3)
        return;
    Sprite* icon = Sprite::create();
    // Turns the icon by steps of 10 degrees: a draw of 0 gives -180 and 17 gives -10.
    icon->setRotation(static_cast<float>(CCMathUtils::getRandomInt(0, 17) * 10 - 180));
    CCCommonUtils::makeEffectSpr(icon, pictures[kind - 1], 8, 0.07f, CCMathUtils::getRandomInt(1, 8));
    node->addChild(icon);
}

/** Only money and wood have somewhere to fly to. */
void DragonScene::flyOutPut(int buildKey, Node* node, int index)
{
    const DragonBuild* building = nodeOf(buildKey);
    if (!building || !node)
        return;
    // The digits before the last three are the kind: key 2014 is kind 2 on slot 14.
    const int kind = buildKey / 1000;
    // The node is used again and again, so an unfinished flight and its old icon must go before
    // the new one is added.
    node->stopAllActions();
    node->removeAllChildren();
    makeFlyMc(kind, node);
    if (kind != 1 && kind != 2)
        return;
    const Point corner = building->getParent()->getPosition();
    const Point start = corner + Point(static_cast<float>(building->m_mainNodeW / 2),
                                       static_cast<float>(building->m_mainNodeH / 2));
    // Steps of 15 from -45 to 30. The index adds 5 more sideways for each icon, 15 for index 3, so
    // that icons sent together spread out.
    const auto scatter = [] { return static_cast<float>(CCMathUtils::getRandomInt(0, 5) * 15 - 45); };
    const Size window = Director::shared()->getWinSize();
    // The node moves inside the touch layer, so the screen target is converted into it. This
    // happens once at the start, and a camera move during the flight does not correct it.
    const Point target = m_touchLayer->convertToNodeSpace({kind == 1 ? 80.f : 180.f, window.height - 40});
    node->setVisible(true);
    node->setPosition(start);
    // A short hop of 0.3 seconds, then 1 second to the target. The clean-up runs last in the
    // sequence and is given the node.
    node->runAction(Sequence::create(
        MoveTo::create(0.3f, start + Point(scatter() + static_cast<float>(index) * 5, scatter())),
        EaseExponentialOut::create(MoveTo::create(1, target)),
        NodeCallback::create(this, &DragonScene::flyOutPutEnd)));
}

// Hides and empties the node but leaves it with its parent, so that flyOutPut can be given it
// again.
void DragonScene::flyOutPutEnd(Node* node)
{
    node->setVisible(false);
    node->stopAllActions();
    node->removeAllChildren();
}
