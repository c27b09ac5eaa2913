/*
 * Decides whether a touch hits a building or an empty place, and what the click then does.
 * ccTouchBegan() tests the hit; onClickThis() sends the click to one of three ways: an empty place
 * opens the list of buildings, a lock opens or explains itself, and a finished building hands the
 * click to its bubble or shows the button ring. The camera work goes through the current
 * DragonScene, which may be missing, so the ways test for it.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/DragonBuildingController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/SoundController.h"
#include "engine/director/Director.h"
#include "scene/dragon/DragonBuild.h"
#include "scene/dragon/DragonBuildState.h"
#include "scene/dragon/DragonScene.h"
#include "view/dragonView/DragonBuildListView.h"

// What a tap on a building or an empty place does.

namespace
{
using Valley = DragonBuildingController;
} // namespace

bool DragonBuild::ccTouchBegan(Touch* touch)
{
    // An empty place is hit by its tile, and a hidden tile takes no touch.
    if (isPlace())
        return m_tileSpr && m_tileSpr->isVisible() && isTouchInside(m_tileSpr, touch);
    const FunBuildInfo* building = record();
    // While an upgrade for gold is pending, the building does not react to touches.
    return building && !building->goldUpgradePending && isTouchInside(m_touchNode, touch);
}

void DragonBuild::retTouch(Touch* touch)
{
    // Plays a whole tap from a single touch, with the same hit test as a real one.
    if (ccTouchBegan(touch))
        ccTouchEnded(touch);
}

Point DragonBuild::IsNeedMove(float x, float y, float scale)
{
    const Size window = Director::shared()->getWinSize();
    // Half the room the ring needs across, at the present zoom. The margins of 150 do not grow
    // with it. At scale 1 in a window of 640 by 960, x may run from 228 to 412 and y from 314 to
    // 810.
    const float side = scale * 456 / 2;
    return fitBetween({x, y}, {side, scale * 164 + 150}, {window.width - side, window.height - 150});
}

void DragonBuild::setHighlighted(bool highlighted)
{
    // The building's picture goes before the tile; with neither there is nothing to light up.
    if (Sprite* picture = m_spr ? m_spr : m_tileSpr)
        picture->setHighlighted(highlighted);
    if (m_buildingKey == FunBuildController::wallKey)
        post(highlighted ? "msg_set_gary" : "msg_set_white");
}

// Clicks

void DragonBuild::onClickThis(float /*unused*/)
{
    // Holds the building until the end of the method, since a click may lead to its removal and
    // the timer below still needs it.
    const CCSafeObject<DragonBuild> alive(this);
    setWhite();
    DragonScene* valley = DragonScene::current();
    if (valley)
        valley->hideFlyArrow();
    // The order matters: a place has no building to open, and a visible lock has to stop the click
    // before clickOpen().
    if (isPlace())
        clickPlace(valley);
    else if (m_lockSpr && m_lockSpr->isVisible())
        clickLock();
    else
        clickOpen(valley);
    scheduleOnce(&DragonBuild::onCanClick, 0.2f);
}

void DragonBuild::clickPlace(DragonScene* valley)
{
    const auto& tiles = Valley::getInstance()->m_tiles;
    const auto tile = tiles.find(m_buildingKey);
    // A place that is not open yet ignores the click.
    if (tile == tiles.end() || tile->second.state != TileInfo::open)
        return;
    // Goes out before the camera moves, so that the scene notes the old position.
    post(DragonScene::savePosition);
    if (!valley)
        return;
    valley->setUnMoveScence(false);
    valley->onMoveToBuildAndOpen(m_buildingKey, 1, 0.25f, false);
    SoundController::sharedSound()->playEffects("city_click");
    openPanel(DragonBuildListView::create(m_buildingKey));
    tellGuide("MC_", m_buildingKey);
}

void DragonBuild::clickLock()
{
    const FunBuildInfo* building = record();
    // A lock that is ready plays its opening. Otherwise a hint names the building and its `open`
    // value.
    if (m_isLockJump)
        playOpenLock();
    else if (building)
        hint("102184", {localText(building->name), std::to_string(building->open)});
}

void DragonBuild::clickOpen(DragonScene* valley)
{
    const FunBuildInfo* building = record();
    if (!building)
        return;
    const CCSafeObject<DragonBuildState> bubble = m_buildState; // its buttons may remove it
    // A bubble that can be clicked takes the tap for itself, and the ring stays away even if
    // m_clickType keeps the bubble from acting.
    if (bubble && bubble->isCanClick())
    {
        if (m_clickType == 0 && valley)
        {
            valley->onResetLastBuildId();
            bubble->ClickState();
        }
    }
    else if (valley)
        showRing(valley);
    if (m_clickType == 0 && valley)
        valley->setUnMoveScence(false);
    // The kind of click holds for one tap; the next one is an ordinary one again.
    m_clickType = 0;
    tellGuide("MC_", type());
}

/** With as much of the camera's way as the ring needs. */
void DragonBuild::showRing(DragonScene* valley)
{
    const int x = m_parentX + m_mainNodeW / 2;
    const Point base(static_cast<float>(x), static_cast<float>(m_parentY));
    // The ring must fit on the screen, so the test works with the screen position, while the
    // camera is told the place in the valley.
    const Point shown = valley->onGetSceenPt(base.x, base.y);
    const Point fitting = IsNeedMove(shown.x, shown.y, valley->onGetTouchLayerScale());
    // Zero or less on an axis means that it fits already and keeps its screen position. With shown
    // at (100, 500) and fitting at (228, 0), the camera brings the building to (228, 500).
    if (fitting.x > 0 || fitting.y > 0)
        valley->onMoveToPosDir(base.x, base.y, std::trunc(fitting.x > 0 ? fitting.x : shown.x),
                               std::trunc(fitting.y > 0 ? fitting.y : shown.y), 0.25f, false);
    // clickOpen() has made sure that there is a record. The test comes after the camera's move, so
    // a pending upgrade keeps back just the ring.
    if (record()->goldUpgradePending)
        return;
    // For this one building the ring sits 100 higher.
    const bool isHatchery = m_buildingKey == Valley::getBuildKey(Valley::hatchery, 0);
    valley->onShowBtnsView(x, m_parentY + (isHatchery ? 100 : 0), m_buildingKey);
    playShadow();
}

Node* DragonBuild::getGuideNode(const std::string& name)
{
    // Without a bubble there is nothing to point at, and the caller gets null.
    return m_buildState ? m_buildState->getGuideNode(name) : nullptr;
}
