/*
 * Moves the valley's camera to places and buildings, and turns touches into taps on slots. The
 * moves end in the viewport's updatePosition, with a zoom of the touch layer beside it where one
 * is wanted. A touch takes two steps: its beginning stores the slot under the finger in
 * m_curTouchBuildId, and its end closes the ring and passes the tap to that slot's building. The
 * end relies on what the beginning stored, so the two must come in this order.
 */
#include "Ext/ZVViewport.h"
#include "controller/DragonBuildingController.h"
#include "engine/base/ValueDict.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/input/Touch.h"
#include "scene/dragon/DragonBuild.h"
#include "scene/dragon/DragonBuildBtnsView.h"
#include "scene/dragon/DragonScene.h"
#include "view/popup/hud/UIComponent.h"

#include <cmath>
#include <utility>

namespace
{
/** In whole points. */
Point centreOf(const DragonBuild* building)
{
    // The slot's position plus half the building's size, halved as whole numbers: a width of 125
    // adds 62. The building must already hang in its slot.
    const Point corner = building->getParent()->getPosition();
    return {std::trunc(corner.x + static_cast<float>(building->m_mainNodeW / 2)),
            std::trunc(corner.y + static_cast<float>(building->m_mainNodeH / 2))};
}
} // namespace

void DragonScene::onMoveToPos(float x, float y, int anchorType, float duration, float scale, bool bound)
{
    // Noted before takeAim is given the new scale, because an animated move sets it back so that
    // the zoom starts from what was on screen.
    const float before = getTouchLayerScale();
    const Point place = takeAim(x, y, anchorType, scale, bound);
    // A move without duration jumps at once, even while the camera is locked. The lock only turns
    // away animated moves.
    if (duration <= 0)
    {
        m_viewPort->updatePosition(place, false, duration, bound, false);
        return;
    }
    if (getUnMoveScence())
        return;
    setUnMoveScence(true);
    m_viewPort->updatePosition(place, true, duration, bound, false);
    m_touchLayer->setScale(before);
    scaleTo(scale, duration);
    // The extra 0.1 lets the move and the zoom finish first: with a duration of 1 the call comes
    // after 1.1 seconds.
    scheduleOnce(&DragonScene::onEnableMoveScence, duration + 0.1f);
}

void DragonScene::lookAt(const Point& place)
{
    // Gives the layer position that brings the place to the middle: centre (320, 480) and place
    // (1000, 700) give (-680, -220). This only fits scale 1, which the caller must set first.
    m_viewPort->updatePosition(Director::shared()->getWinCentre() - place, true, 1, true, false);
}

void DragonScene::onMoveToBuild(int typeOrSlot, bool /*unused*/)
{
    if (typeOrSlot == 1)
        typeOrSlot = 0;
    if (m_buildItems.empty())
        return;
    const float before = getTouchLayerScale();
    // lookAt reckons at scale 1. The old scale is put back afterwards, so the zoom to 1 runs from
    // what the player saw.
    m_touchLayer->setScale(1);
    m_hasSavedPos = false;
    DragonBuild* building = nodeOf(DragonBuildingController::getInstance()->getMaxLvBuildByType(typeOrSlot));
    // A slot goes before a type: whatever stands on that slot, even an empty place, replaces the
    // building found by type.
    if (typeOrSlot < slotCount - 1 && buildingAt(typeOrSlot))
        building = buildingAt(typeOrSlot);
    if (building)
        lookAt(centreOf(building));
    m_touchLayer->setScale(before);
    scaleTo(1, 1);
    if (building)
        building->playShadow();
}

void DragonScene::onMoveToBuildAndOpen(int keyOrSlot, int anchorType, float duration, bool bound)
{
    const DragonBuild* building = find(keyOrSlot);
    if (!building)
        return;
    const Point place = centreOf(building);
    onMoveToPos(place.x, place.y, anchorType, duration, 1.3f, bound);
}

void DragonScene::onMoveToBuildAndPlay(int keyOrSlot, bool stay)
{
    const DragonBuild* building = find(keyOrSlot);
    if (!building)
        return;
    // The layer goes to the old scale and is placed without animation first, so that the move
    // below starts from there.
    m_touchLayer->setScale(m_oldScale);
    m_viewPort->updatePosition(m_touchLayer->getPosition(), false, 0, true, false);
    onMoveToBuildAndOpen(keyOrSlot, 4, 1, true);

    const bool isHatchery =
        keyOrSlot == DragonBuildingController::getBuildKey(DragonBuildingController::hatchery, 0);
    const int height = building->m_mainNodeH;
    Point place = centreOf(building);
    // The arrow sits at the building's upper edge, but halfway up for the hatchery: a height of
    // 125 gives 125 - 62 = 63.
    place.y = std::trunc(building->getParent()->getPositionY() +
                         static_cast<float>(isHatchery ? height - height / 2 : height));
    // A bobbing left from an earlier call would go on moving the arrow away from its new place.
    m_flyArrow->stopAllActions();
    m_flyArrow->setPosition(place);
    m_flyArrow->setVisible(true);
    bobArrow({30, 50});
    m_flyArrowByPlay = stay;
    scheduleOnce(&DragonScene::hideFlyArrow, 5);
}

void DragonScene::moveMapToPosition(RefObject* place)
{
    // Null or an object of another type is ignored.
    const auto* data = dynamic_cast<ValueDict*>(place);
    if (!data)
        return;
    const auto read = [data](const char* key) { return static_cast<float>(data->getDouble(key)); };
    onMoveToPos(read("x"), read("y"), 2, read("time"), read("scale"), true);
}

// Taps

/** The one that lies on top, or -1. */
int DragonScene::buildingUnder(Touch* touch) const
{
    int found = -1;
    int best = 99999;
    for (int slot = 0; slot < slotCount; ++slot)
    {
        DragonBuild* building = buildingAt(slot);
        // The priority is compared before the touch test, so only a building that could still win
        // is asked. With equal priorities the lower slot keeps the tap.
        if (!building || building->m_touchPriority >= best || !building->ccTouchBegan(touch))
            continue;
        found = slot;
        best = building->m_touchPriority;
    }
    return found;
}

void DragonScene::onSingleTouchBegin(Touch* touch)
{
    // Kept for the end of the touch: one that began while taps were locked stays ignored, even if
    // the lock has gone by then.
    m_isTouchIgnored = !m_canTouch;
    if (m_isTouchIgnored)
        return;
    if (DragonBuild* before = buildingAt(m_curTouchBuildId))
    {
        before->setWhite();
        before->stopShadow();
    }
    m_curTouchBuildId = buildingUnder(touch);
    if (m_curTouchBuildId == -1 || DragonBuildingController::getInstance()->m_moveMode)
        onResetLastBuildId();
}

void DragonScene::onSingleTouchEnd(Touch* touch)
{
    if (m_isTouchIgnored || !m_canTouch)
        return;
    // Cleared before the tap is handled, so another touch that ends meanwhile is turned away
    // above.
    m_canTouch = false;
    scheduleOnce(&DragonScene::unLockTouch, 0.5f);
    m_buildBtnsView->onHide();
    if (m_curTouchBuildId >= 0)
        tapBuilding(touch);
    else if (UIComponent* hud = UIComponent::getInstance();
             hud && !DragonBuildingController::getInstance()->m_moveMode)
        hud->showClickEff(touch->getLocation());
    scheduleOnce(&DragonScene::canSingleTouch, 0.2f);
}

void DragonScene::tapBuilding(Touch* touch)
{
    // The ring was already hidden in onSingleTouchEnd, so a second tap on the same slot must not
    // reach the building, which might open it again.
    if (m_lastTouchBuildId == m_curTouchBuildId)
    {
        onResetLastBuildId(); // the second tap only closes its ring
        return;
    }
    m_lastTouchBuildId = m_curTouchBuildId;
    DragonBuild* building = buildingAt(m_curTouchBuildId);
    // Reads the flag and sets it in one step, so further taps are dropped while it is up. With no
    // building on the slot the flag is left alone.
    if (building && !std::exchange(m_buildTapBusy, true))
        building->ccTouchEnded(touch);
}
