/*
 * Leads the view over the city by placing and scaling m_touchLayer, mostly through m_viewPort. A
 * caller names a point of the city, which is turned into a layer position for the scale the move
 * ends at and kept within the map's bounds. Timed moves set the lock of setUnMoveScence, and a
 * scheduled call lifts it after the end, except for moves that keep the lock. m_oldX, m_oldY and
 * m_oldScale remember a view.
 */
#include "Ext/CCShake.h"
#include "Ext/Everyday.h"
#include "Ext/ZVViewport.h"
#include "controller/PopupViewController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/ValueDict.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/buildings/BuildUpgradeView.h"

namespace
{
// By this tag a flash is found again, both by the next one and by dealWithSthIgonrUnMove.
constexpr int flashTag = 987654;
constexpr int shakeTag = 1000;
// On HD screens onMoveToPos starts from this scale instead of the layer's own.
constexpr float padScale = 1.2f;

/** How a move shows its target: where in the window, and from which scale it starts. */
struct Aim
{
    float x, y;      // shares of the window
    bool lifted;     // looks a little above the place, where a building's picture is
    bool takesScale; // the caller's scale is the one to start from
};

// Types 0 and 4 aim alike; onMoveToPos tells them apart by the scale it sets.
Aim aimOf(int anchorType)
{
    switch (anchorType)
    {
    case 0:
    case 4:
        return {0.5f, 0.5f, true, false};
    case 1:
        return {0.5f, 0.75f, false, true};
    case 2:
        return {0.5f, 0.5f, true, true};
    case 5:
        return {0.5f, 0.66f, false, true};
    case 6:
        return {0.5f, 0.55f, false, false};
    // Also serves type 3 and unlisted numbers; the target stands left of the middle, at 31 % of
    // the width.
    default:
        return {0.31f, 0.55f, false, true};
    }
}
} // namespace

float ImperialScene::adjustTouchLayerScale(float scale)
{
    // Values outside the range are not cut to the nearest end: 0.95 and 0.45 both become 0.8,
    // while 0.9 stays.
    return scale >= 0.5f && scale <= 0.9f ? scale : 0.8f;
}

void ImperialScene::onMoveToPos(float x, float y, int anchorType, float duration, float scale, bool bound)
{
    // The lock stops timed moves only; a move without duration goes through.
    if (duration > 0 && getUnMoveScence())
        return;
    const Size window = Director::shared()->getWinSize();
    const Aim aim = aimOf(anchorType);
    const float before = isHD() ? padScale : getTouchLayerScale();
    // Only type 0 ends at the caller's scale. Others keep the starting scale if it lies within 0.5
    // to 0.9, so on HD the 1.2 turns into 0.8.
    float target = anchorType == 0 ? scale : adjustTouchLayerScale(before);
    if (anchorType != 4)
        m_touchLayer->setScale(aim.takesScale ? scale : before);
    // Overrides both the target and the scale chosen by type.
    if (m_guideEndZoom)
    {
        target = byScreen(0.7f, padScale);
        m_touchLayer->setScale(target);
    }

    const float lift = aim.lifted ? 0.16f * window.height : 0;
    Point place = layerPosition(x, y + lift, {window.width * aim.x, window.height * aim.y}, target);
    // With bound set, the flag is passed on to the viewport. Otherwise the place is fitted here
    // and cut to whole numbers, 120.7 to 120, and m_targetLayerX and m_targetLayerY keep it.
    if (!bound)
    {
        m_viewPort->adjustBoundPos(place, target);
        m_targetLayerX = static_cast<int>(place.x);
        m_targetLayerY = static_cast<int>(place.y);
        place = {static_cast<float>(m_targetLayerX), static_cast<float>(m_targetLayerY)};
    }
    if (duration <= 0)
    {
        m_viewPort->updatePosition(place, false, duration, bound, false);
        return;
    }
    setUnMoveScence(true);
    m_viewPort->updatePosition(place, true, duration, bound, true);
    // The zoom has to start from the scale before the call, not from the one set above.
    m_touchLayer->setScale(before);
    scaleTo(target, duration);
    scheduleOnce(&ImperialScene::stopMove, duration - 1);
    // A little later than the move itself, so the lock outlasts the animation.
    scheduleOnce(&ImperialScene::onEnableMoveScence, duration + 0.1f);
}

void ImperialScene::onMoveToPosCenter(float x, float y, float duration)
{
    // Unlike onMoveToPos, this refuses moves without duration too while the lock is set.
    if (getUnMoveScence())
        return;
    const float scale = adjustTouchLayerScale(getTouchLayerScale());
    Point place = layerPosition(x, y, Director::shared()->getWinCentre(), scale);
    m_viewPort->adjustBoundPos(place, scale);
    const bool animated = duration > 0;
    setUnMoveScence(animated);
    m_viewPort->updatePosition(place, animated, duration, false, false);
    if (!animated)
        return;
    scaleTo(scale, duration);
    scheduleOnce(&ImperialScene::onEnableMoveScence, duration + 0.1f);
}

void ImperialScene::moveToPosQ(float x, float y, int anchorType, float duration, float scale, bool bound,
                               bool keepLock)
{
    Point place = takeAim(x, y, anchorType, scale, bound);
    if (duration <= 0)
    {
        m_viewPort->updatePosition(place, false, duration, bound, false);
        return;
    }
    // With keepLock the move runs although the lock is set.
    if (getUnMoveScence() && !keepLock)
        return;
    setUnMoveScence(true);
    if (bound)
        m_viewPort->adjustBoundPos(place, scale);
    // The jump falls in the time when the flash covers the city. For a duration of 2 the layer
    // waits 0.6 seconds and moves within 0.1, while the zoom takes the full 2.
    m_touchLayer->runAction(Spawn::create(
        Sequence::create(DelayTime::create(0.3f * duration), MoveTo::create(0.05f * duration, place)),
        ScaleTo::create(duration, scale)));
    // A keepLock move ends with the flash layer removed and the lock still set, so someone else
    // has to lift it.
    scheduleOnce(keepLock ? &ImperialScene::dealWithSthIgonrUnMove : &ImperialScene::onEnableMoveScence,
                 duration + 0.1f);
    flash(duration);
}

void ImperialScene::flash(float duration)
{
    // After a move without keepLock the faded layer is still there, so the next flash clears it.
    removeChildByTag(flashTag);
    LayerColor* layer = LayerColor::create({0, 0, 0, 0});
    layer->setOpacity(0);
    addChild(layer, 10000, flashTag);
    // Black covers the city by 0.3 of the time and holds for 0.05, then turns to clear red at
    // once, rises to 160 and fades away. The shares add up to 1, so the flash ends with the zoom.
    layer->runAction(Sequence::create(FadeIn::create(0.3f * duration), DelayTime::create(0.05f * duration),
                                      Spawn::create(TintTo::create(0, 255, 0, 0), FadeOut::create(0)),
                                      FadeTo::create(0.4f * duration, 160),
                                      FadeTo::create(0.25f * duration, 0)));
}

void ImperialScene::dealWithSthIgonrUnMove(float /*unused*/)
{
    removeChildByTag(flashTag);
}

void ImperialScene::moveMapToPosition(RefObject* place)
{
    const auto* data = dynamic_cast<ValueDict*>(place);
    if (!data)
        return;
    const auto read = [data](const char* key) { return static_cast<float>(data->getDouble(key)); };
    // Type 0 makes the given scale the one the move ends at.
    onMoveToPos(read("x"), read("y"), 0, read("time"), read("scale"), false);
}

void ImperialScene::focusOnTroops(const Point& place, float duration)
{
    // onMoveToPos lifts the lock 0.1 seconds after its end, so a duration of 2 moves for 1.9 and
    // frees the view at 2.
    onMoveToPos(place.x, place.y, 2, duration - 0.1f, 0.8f, true);
}

void ImperialScene::onMoveToSeaMonster()
{
    if (m_seaMonsterNode)
        onMoveToPosCenter(m_seaMonsterNode->getPositionX(), m_seaMonsterNode->getPositionY(), 0.25f);
}

void ImperialScene::setPxPy(float x, float y)
{
    m_oldX = x;
    m_oldY = y;
    // The scale depends on the screen here, whereas onEndZoom and onEnableMoveScence store the
    // layer's real one.
    m_oldScale = byScreen(0.8f, padScale);
}

void ImperialScene::onEndZoom(float /*scale*/)
{
    m_oldScale = getTouchLayerScale();
}

void ImperialScene::onEnableMoveScence(float /*unused*/)
{
    setUnMoveScence(false);
    // The lock is lifted in either case; the view is remembered only on request, and the request
    // counts once.
    if (!m_endMoveSavePos)
        return;
    m_endMoveSavePos = false;
    m_oldScale = getTouchLayerScale();
    m_oldX = m_touchLayer->getPositionX();
    m_oldY = m_touchLayer->getPositionY();
}

void ImperialScene::stopMove(float /*unused*/)
{
    // Both must be set by whoever wants the upgrade view after a move.
    if (m_upgradeAfterMove == 0 || m_upgradeAfterMoveKey == 0)
        return;
    auto* popups = PopupViewController::getInstance();
    popups->removeAllPopupView();
    if (BuildUpgradeView* view = BuildUpgradeView::create(m_upgradeAfterMoveKey, 0))
        popups->addPopupInView(view, false);
    // Cleared even if no view could be created, so the next move does not open it again.
    m_upgradeAfterMove = 0;
    m_upgradeAfterMoveKey = 0;
}

void ImperialScene::shake()
{
    // A shake under way is left to finish, so two never add up.
    if (getActionByTag(shakeTag))
        return;
    Action* action = CCShake::create(2, 10);
    action->setTag(shakeTag);
    runAction(action);
}
