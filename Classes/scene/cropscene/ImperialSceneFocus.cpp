/*
 * Brings a building, a special building or a zone into view, and for some calls puts the hand over
 * it. The caller's number is first turned into a node, then into a point taken from that node's
 * parent, and last into a target for the viewport or a call of onMoveToPos. onMoveToBuildAndPlay
 * joins the two halves: onMoveToBuildAndOpen moves the camera, then pointAt places the hand, which
 * a timer hides again. Several of the moves also clear m_hasSavedPos.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/ZVViewport.h"
#include "controller/FunBuildController.h"
#include "controller/GuideController.h"
#include "controller/QuestController.h"
#include "engine/base/Log.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "model/FunBuildInfo.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/SpeBuild.h"
#include "view/popup/hud/UIComponent.h"

#include <algorithm>
#include <cmath>

// The camera goes to a building, and a hand points at it.

namespace
{
bool isKey(int id)
{
    // Slots lie below this bound, types and full keys above it. True alone doesn't tell a type
    // from a key; onMoveToBuildAndPlay settles that by asking nodeOf first.
    return id > 1000;
}

/** Half the place in x, and the given share of its height. */
Point pointOf(const FunBuild* building, float heightShare)
{
    // The place comes from the parent, not from the building itself. The casts cut to whole
    // points: corner (100.6, 200), width 150, height 90 and a share of 0.5 give (175, 245).
    const Point corner = building->getParent()->getPosition();
    return {static_cast<float>(static_cast<int>(corner.x + static_cast<float>(building->m_mainNodeW / 2))),
            static_cast<float>(
                static_cast<int>(corner.y + static_cast<float>(building->m_mainNodeH) * heightShare))};
}

/** The first free place that takes buildings of the type, or -1. */
int placeFor(int type)
{
    FunBuildController* buildings = FunBuildController::getInstance();
    const std::string wanted = std::to_string(type);
    for (int slot = 0; slot < ImperialScene::slotCount; ++slot)
    {
        // A slot is free when it is open and its building id is 0.
        if (!buildings->bigTileOpen(slot) || buildings->getBuildIdByPos(slot) != 0)
            continue;
        // Compared entry by entry, so a wanted 40 isn't found in a list that only holds 400.
        if (std::ranges::count(CCCommonUtils::splitString(buildings->getBuildByPos(slot), ";"), wanted) > 0)
            return slot;
    }
    return -1;
}

/** The middle of a special building, in whole points. */
Point middleOf(const SpeBuild* building)
{
    const Point corner = building->getParent()->getPosition();
    const Size size = building->getContentSize();
    return {std::trunc(corner.x + size.width / 2), std::trunc(corner.y + size.height / 2)};
}
} // namespace

/** Shows the place a little below the window's middle, as its picture rises from there. */
void ImperialScene::lookAt(const Point& place, float scale, float duration)
{
    const Size window = Director::shared()->getWinSize();
    // In a window 600 wide and 1000 high, at scale 1, the place (1000, 500) is lifted to y 660.
    // The target is then (-700, -160) less the anchor's shift; with no shift the place shows at y
    // 340, which is 160 below the middle.
    const Point lifted(place.x, std::trunc(place.y + 0.16f * window.height));
    const Point target = Point(window.width / 2, window.height / 2) - lifted * scale - anchorShift(scale);
    m_viewPort->updatePosition(target, true, duration, true, false);
}

void ImperialScene::onMoveToBuild(int typeOrSlot, bool unused)
{
    const float before = getTouchLayerScale();
    const float scale = adjustTouchLayerScale(before);
    onMoveToBuild(typeOrSlot, scale, 1, unused);
}

// The last check wins: a number below slotCount - 1 that names a built slot overrides both the
// guide's drill ground and the highest building of the type. When no building is found the zoom
// still runs, without a move.
void ImperialScene::onMoveToBuild(int typeOrSlot, float scale, float duration, bool /*unused*/)
{
    if (typeOrSlot == 1)
        typeOrSlot = 0;
    if (m_buildItems.empty())
        return;
    const float before = getTouchLayerScale();
    // The layer has the final scale while lookAt hands over its target, and gets the old one back
    // afterwards so that scaleTo starts from the scale the player sees.
    m_touchLayer->setScale(scale);
    const int ground = guideDrillGround();
    FunBuild* building =
        nodeOf(ground > 0 ? ground : FunBuildController::getInstance()->getMaxLvBuildByType(typeOrSlot));
    m_hasSavedPos = false;
    if (typeOrSlot >= 0 && typeOrSlot < slotCount - 1 && buildingAt(typeOrSlot))
        building = buildingAt(typeOrSlot);
    if (building)
        lookAt(pointOf(building, 0.5f), scale, duration);
    m_touchLayer->setScale(before);
    scaleTo(scale, duration);
    if (building)
        building->playShadow();
}

void ImperialScene::onMoveToBuildAndOpen(int buildKey, int anchorType, float duration, bool bound, bool open)
{
    // A key must match exactly, while a slot outside the range falls back to slot 0.
    FunBuild* building =
        isKey(buildKey) ? nodeOf(buildKey) : buildingAt(buildKey >= 0 && buildKey < slotCount ? buildKey : 0);
    if (!building)
        return;
    const Point place = pointOf(building, byScreen(0.5f, 1));
    onMoveToPos(place.x, place.y, anchorType, duration, 0.7f, bound);
    if (open)
        gotoBuildAndOpen(building);
}

void ImperialScene::onMoveToBuildAndPlay(int buildKey, bool hand, int upgrade, int upgradeKey)
{
    // Noted before the building is looked up, so both are set even when the call ends early below.
    m_upgradeAfterMove = upgrade;
    m_upgradeAfterMoveKey = upgradeKey;
    if (isKey(buildKey) && !nodeOf(buildKey))
    {
        // A type: its highest building, else where one can be built.
        const int highest = FunBuildController::getInstance()->getMaxLvBuildByType(buildKey);
        // This may turn a type into a slot, which is why isKey is asked again further down. A
        // result of -1 means neither a building nor a free place.
        buildKey = highest > 0 ? highest : placeFor(buildKey);
        if (buildKey < 0)
            return;
    }
    else if (!isKey(buildKey) && (buildKey < 0 || buildKey >= slotCount))
        buildKey = 0;
    FunBuild* building = isKey(buildKey) ? nodeOf(buildKey) : buildingAt(buildKey);
    if (!building)
        return;

    // The farther away, the longer.
    const Size window = Director::shared()->getWinSize();
    const Point centre = pointOf(building, 0.5f);
    const Point middle(window.width / 2, 423);
    const Point shown = onGetSceenPt(centre.x, centre.y);
    LOG_INFO("curPosX = %d,curPosY = %d", static_cast<int>(middle.x), static_cast<int>(middle.y));
    LOG_INFO("curBuildPosX = %d,curBuildPosY = %d", static_cast<int>(shown.x), static_cast<int>(shown.y));
    // Whole points of distance over the window's width, at most 1: 320.7 points in a window 640
    // wide give 0.5.
    const float duration = std::min(std::floor(shown.distance(middle)) / window.width, 1.0f);
    m_lastMoveDuration = duration;
    m_touchLayer->setScale(m_oldScale);
    m_viewPort->updatePosition(m_touchLayer->getPosition(), false, 0, false, false);
    const bool opensUpgrade = upgrade != 0 && upgradeKey != 0;
    // Both upgrade and upgradeKey must be set to get anything but 4. With both set, upgrade 100
    // gives 6 for a building key and 1 for a slot.
    const int anchorType = !opensUpgrade ? 4 : upgrade == 100 && isKey(buildKey) ? 6 : 1;
    onMoveToBuildAndOpen(buildKey, anchorType, duration, false, false);

    pointAt(building, buildKey, upgrade == 0);
    m_flyArrowByPlay = hand;
    scheduleOnce(&ImperialScene::hideFlyArrow, 5);
    scheduleOnce(&ImperialScene::hideTrainGlowEff, 5);
    if (m_funBuildBtnsView)
        m_funBuildBtnsView->onHide();
    if (UIComponent* hud = UIComponent::getInstance())
        hud->onHideNpcBuild();
    checkShowTrainGlowEff();
    checkHideFreePop(buildKey);
    if (upgrade != 100)
        checkShowFunList(building);
}

/** The hand bobs over the building until it is hidden. */
void ImperialScene::pointAt(const FunBuild* building, int buildKey, bool besidePlaces)
{
    Point place = pointOf(building, buildKey == FunBuildController::mainCityKey ? 0.5f : 1);
    if (besidePlaces && buildKey <= 25)
        place.x += 50;

    constexpr int upgradeQuest = 2;
    constexpr int trainingQuest = 3;
    // The quest call can fill this in; -1 matches neither of the two quests.
    int quest = -1;
    const bool isDoing =
        QuestController::getInstance()->getCurQuestIsDoing(trainingQuest, buildKey / 1000, &quest);
    // Training outranks isDoing: the hand then stands to the left, is turned, and bobs sideways.
    const bool fromTheSide = quest == trainingQuest;
    if (fromTheSide)
        place += Point(-140, -35);
    else if (isDoing)
        place += Point(30, 100);
    if (quest == upgradeQuest)
        m_hasSavedPos = false;

    // An earlier bob would otherwise go on moving the hand together with the new one.
    m_flyArrow->stopAllActions();
    m_flyArrow->setVisible(quest != upgradeQuest);
    m_flyArrow->setRotation(fromTheSide ? -135 : 0);
    m_flyArrow->setPosition(place);
    bobArrow(fromTheSide ? Point(40, 0) : Point(30, 50));
}

// Special buildings and zones

void ImperialScene::onMoveToSpeBuildAndPlay(int id, bool hand)
{
    constexpr int lowOne = 9990009;
    const SpeBuild* building = getSpeBuildById(id);
    if (!building || !building->getParent())
        return;
    const Point corner = building->getParent()->getPosition();
    Point place(std::trunc(corner.x + static_cast<float>(building->m_width / 2)),
                corner.y + static_cast<float>(building->m_height));
    // With the corner at y 300 and a height of 90, the hand comes down from 390 to 360.
    if (id == lowOne)
        place.y = std::trunc(place.y) - static_cast<float>(building->m_height / 3);
    onMoveToPos(place.x, place.y, 4, 1, 1.3f, true);
    m_flyArrowByPlay = hand;
    // In the tutorial only the camera moves; the hand stays as it was.
    if (GuideController::share()->isInTutorial())
        return;
    m_flyArrow->stopAllActions();
    m_flyArrow->setPosition(place);
    m_flyArrow->setVisible(true);
    bobArrow({30, 50});
    scheduleOnce(&ImperialScene::hideFlyArrow, 5);
}

void ImperialScene::onMoveToBigTile(int zoneId)
{
    if (SpeBuild* zone = moveToZone(zoneId, 0))
        zone->playShadow();
}

void ImperialScene::onMoveToBigTileAndPlay(int zoneId)
{
    constexpr int farZone = 9985;
    // Aiming 200 points to the left leaves the far zone right of the middle. The delay of 1 equals
    // the duration used in moveToZone, so the zone opens as the camera arrives.
    if (SpeBuild* zone = moveToZone(zoneId, zoneId == farZone ? -200.f : 0.f))
        zone->scheduleOnce(&SpeBuild::openBigTile, 1);
}

/** What marks the zone in the city, or null. */
SpeBuild* ImperialScene::moveToZone(int zoneId, float aside)
{
    if (m_bigTileBuilds.empty())
        return nullptr;
    // Cleared even if the zone turns out to be unknown; only an empty map leaves it alone.
    m_hasSavedPos = false;
    const auto zone = m_bigTileBuilds.find(zoneId);
    if (zone == m_bigTileBuilds.end() || !zone->second->getParent())
        return nullptr;
    lookAt(middleOf(zone->second) + Point(aside, 0), getTouchLayerScale(), 1);
    return zone->second;
}

void ImperialScene::hideFlyArrow1(RefObject* /*unused*/)
{
    hideFlyArrow();
}
