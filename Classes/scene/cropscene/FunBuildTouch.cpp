/*
 * Decides what a tap on a building or an empty place leads to. ccTouchBegan accepts or refuses the
 * touch and notes whether it hit the wishing well's tip, and onClickThis later sends the click to
 * the code for an empty place, a locked building or an open one. An open building lets a clickable
 * bubble answer first and otherwise shows its ring of buttons. Most paths end by scheduling
 * onCanClick, and SpeedUpControl remembers across buildings which one was tapped last.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "controller/SoundController.h"
#include "controller/SpeedUpControl.h"
#include "engine/director/Director.h"
#include "model/GlobalData.h"
#include "scene/cropscene/BuildFree.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/FunBuildState.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/buildings/BuildCreateView.h"
#include "view/popup/buildings/DrillsUnlockView.h"
#include "view/popup/city/SacrificePopUpView.h"
#include "view/popup/friends/QBFriendsGarrisonView.h"
#include "view/popup/store/ToolCreateView.h"

// What a tap on a building or an empty place does.

namespace
{
using enum FunBuildController::Type;

constexpr int wholeBodyTag = 100;

ImperialScene* currentCity()
{
    return SceneController::getInstance()->getImperialScene();
}
} // namespace

bool FunBuild::touchInTouchNode(Touch* touch)
{
    return isTouchInside(m_touchNode, touch);
}

bool FunBuild::ccTouchBegan(Touch* touch)
{
    // An old hit on the tip must not decide a later tap, as clickOpen reads this key.
    m_touchTipKey.clear();
    if (isPlace())
        return m_tileSpr && m_tileSpr->isVisible() && isTouchInside(m_tileSpr, touch);
    if (!m_info || m_info->goldUpgradePending)
        return false;
    // Hiding blocks only the building's body; the wishing well's tip is still tested below.
    if (!m_isHide && touchInTouchNode(touch))
        return true;
    if (type() != wishingWell || !isTouchInTip(touch))
        return false;
    m_touchTipKey = std::to_string(type());
    return true;
}

void FunBuild::ccTouchEnded(Touch* touch)
{
    if (m_canClick && m_info && m_info->isUnOpen())
        hint("6000002", {localText(m_info->name)});
    else
        BuildNode::ccTouchEnded(touch);
}

/** What stands on a drill ground's place is drawn as one. */
bool FunBuild::canChangeWith(int slot)
{
    // Both ends of the swap are tested, because either one may be a drill ground's place.
    return !isDrillSlot(slot) && !isDrillSlot(getCurPos()) && BuildNode::canChangeWith(slot);
}

void FunBuild::retTouch(Touch* touch)
{
    if (isPlace() ? isTouchInside(m_tileSpr, touch) : touchInTouchNode(touch))
        ccTouchEnded(touch);
}

void FunBuild::onClickGarrisonTip()
{
    openPanel(QBFriendsGarrisonView::create(m_info));
}

Point FunBuild::IsNeedMove(int x, int y, float scale)
{
    const Size window = Director::shared()->getWinSize();
    // The limits shrink and grow with the scale, except the right one. At scale 1 in a window of
    // 1000 by 800, x may lie between 350 and 1000 and y between 164 and 450.
    return fitBetween({static_cast<float>(x), static_cast<float>(y)}, {350 * scale, 164 * scale},
                      {window.width, window.height - 350 * scale});
}

// The pressed look and the highlight

void FunBuild::setHighlighted(bool highlighted)
{
    // While a speed-up touch is active neither look is applied, so the pictures stay as they are.
    if (SpeedUpControl::getInstance()->getTouchID() != -1)
        return;
    if (Sprite* picture = m_spr ? m_spr : m_tileSpr)
        picture->setHighlighted(highlighted);
    if (m_skinSpr)
        m_skinSpr->setHighlighted(highlighted);
    // Slot 59 has one more picture, a sibling of m_spr found by its tag, and it must change along
    // with the rest.
    Node* batch = slot() == 59 && m_spr ? m_spr->getParent() : nullptr;
    if (auto* body = batch ? dynamic_cast<Sprite*>(batch->getChildByTag(wholeBodyTag)) : nullptr)
        body->setHighlighted(highlighted);
    if (m_buildingKey == FunBuildController::wallKey) // its pictures are those of its own node
        post(highlighted ? "msg_set_gary" : "msg_set_white");
}

// Clicks

void FunBuild::moveCameraHere(ImperialScene* city)
{
    // The camera aims above the middle of the building by 16 percent of the window's height, which
    // is 128 in a window 800 high.
    const float above = 0.16f * Director::shared()->getWinSize().height;
    city->onMoveToPosCenter(static_cast<float>(m_parentX + m_mainNodeW / 2),
                            static_cast<float>(m_parentY + m_mainNodeH / 2) + above, 0.25f);
    city->setEndMoveSavePos(true);
}

void FunBuild::onClickThis(float /*unused*/)
{
    // The pressed look is cleared first, since some of the branches below return early.
    setWhite();
    ImperialScene* city = currentCity();
    if (city)
        city->hideFlyArrow();
    if (isPlace())
        clickPlace(city);
    else if (m_info)
    {
        m_canClick = isDrillsLockJumpShow() || isDrillsLockShow();
        if (m_lockNode && m_lockNode->isVisible())
        {
            // Returning here skips the delayed onCanClick, so the m_canClick set above stays in
            // force for the next tap.
            if (!clickLocked(city))
                return;
        }
        else
            clickOpen(city);
    }
    scheduleOnce(&FunBuild::onCanClick, 0.2f);
}

void FunBuild::clickPlace(ImperialScene* city)
{
    FunBuildController* buildings = FunBuildController::getInstance();
    // For an empty place m_buildingKey is the position itself. Only a tile in state 2 with no
    // building in progress opens the list of buildings.
    const auto tile = buildings->m_tiles.find(m_buildingKey);
    const bool isBeingBuilt = buildings->getBuildStateByPos(m_buildingKey) != -1;
    if (isBeingBuilt || tile == buildings->m_tiles.end() || tile->second.state != 2)
        return;
    post(ImperialScene::savePosition);
    if (!city)
        return;
    moveCameraHere(city);
    SoundController::sharedSound()->playEffects("city_click");
    openPanel(BuildCreateView::create(m_buildingKey));
    tellGuide("MC_", m_buildingKey);
}

/** False when clicks stay as they are: the lock of a drill ground can be tapped again at once. */
bool FunBuild::clickLocked(ImperialScene* city)
{
    if (!m_isLockJump)
    {
        m_isDrillLockTip = isDrillSlot(slot());
        // tellLocked reads the level from m_info->open, so a drill ground's level has to be
        // written there before the hint.
        if (m_isDrillLockTip)
            m_info->open = drillOpeningLevel(slot());
        tellLocked();
        return !m_isDrillLockTip;
    }
    // Slots 20 to 25 open the unlock view; a lock on another slot plays its opening at once.
    if (slot() < 20 || slot() > 25)
    {
        playOpenLock();
        return true;
    }
    post(ImperialScene::savePosition);
    if (city)
    {
        city->setUnMoveScence(false);
        city->onMoveToBuildAndOpen(m_buildingKey, 6, 0.25f, false, false);
    }
    openPanel(DrillsUnlockView::create(m_buildingKey, slot()));
    tellGuide("MC_", type());
    return false;
}

void FunBuild::clickOpen(ImperialScene* city)
{
    // This is taken once at the start, so the whole click follows one decision even if the bubble
    // changes on the way.
    const bool hasBubble = m_buildState && m_buildState->isCanClick();
    if (type() == academy || type() == hallOfSpirits)
    {
        onHideParticle();
        FunBuildController::getInstance()->saveFirstClickBuild(type());
    }

    // The workshop is finished within this block: waiting goods go first, and without a clickable
    // bubble the creation view opens. Either way the reset of m_clickType at the end is skipped.
    if (type() == workshop)
    {
        if (hasBubble)
        {
            clickState();
            return;
        }
        post(ImperialScene::savePosition);
        if (city)
        {
            city->setUnMoveScence(false);
            city->onMoveToBuildAndOpen(m_buildingKey, 2, 0.25f, false, false);
        }
        openPopup(ToolCreateView::create());
        return;
    }
    if (type() == wishingWell && !m_touchTipKey.empty())
    {
        openPanel(SacrificePopUpView::create());
        return;
    }

    if (hasBubble)
    {
        LOG_INFO("m_buildState = %p", static_cast<void*>(m_buildState.getObject()));
        // A click of another type leaves the bubble alone, and the ring does not open in its
        // place.
        if (m_clickType == 0 && city)
        {
            city->onResetLastBuildId();
            clickState();
        }
    }
    else if (city)
    {
        moveCameraHere(city);
        SpeedUpControl* speedUp = SpeedUpControl::getInstance();
        if (!m_info->goldUpgradePending)
        {
            // A second tap on the same building opens the ring only if getCanShowMenuList allows
            // it; a tap on a different building needs no such leave.
            if (speedUp->getTouchID() == -1 &&
                (speedUp->getSpeedUpBuildId() != m_buildingKey || speedUp->getCanShowMenuList()))
                showFunList();
            // The id is stored after the comparison above, which would otherwise always find the
            // same building.
            speedUp->setSpeedUpBuildId(m_buildingKey);
        }
    }

    // The click type is still needed here, so it is reset only afterwards.
    if (m_clickType == 0 && city)
        city->setUnMoveScence(false);
    m_clickType = 0;
    tellGuide("MC_", type());
}

void FunBuild::clickState()
{
    // Its buttons may remove it.
    const CCSafeObject<FunBuildState> bubble = m_buildState;
    if (bubble)
        bubble->ClickState();
}

void FunBuild::tellLocked()
{
    hint("102184", {localText(m_info->name), std::to_string(m_info->open)});
}

// False is returned only for a visible lock that is not ready to open, and the player has then
// already been told the level.
bool FunBuild::isUnlockThis()
{
    if (!m_info || !m_lockNode || !m_lockNode->isVisible() || m_isLockJump)
        return true;
    tellLocked();
    return false;
}

// The ring

void FunBuild::showRing(ImperialScene* city)
{
    const bool isMainCity = type() == mainCity;
    // A scale above 1 raises the ring by 250 for each whole step. A main city at 400 with scale
    // 1.5 gives 400 + 100 + 125 = 625.
    const float y = static_cast<float>(m_parentY + (isMainCity ? 100 : 0)) + (m_buildSprScale - 1) * 250;
    city->onShowBtnsView(m_parentX + m_mainNodeW / 2, static_cast<int>(y), m_buildingKey, m_buildSprScale);
}

void FunBuild::showFunList()
{
    if (ImperialScene* city = currentCity())
    {
        showRing(city);
        if (GlobalData::shared()->buildButtonsShown) // else it has closed at once
            playShadow();
    }
}

void FunBuild::showFunListDelay(float /*unused*/)
{
    if (PopupViewController::getInstance()->getCurrViewCount() == 0) // the player may have gone on
        showFunList();
}

void FunBuild::showBuildBtnsViewForGuide()
{
    ImperialScene* city = currentCity();
    // The guide wants the ring even though a bubble is there, while an ordinary tap would go to
    // the bubble.
    if (city && m_buildState && m_buildState->isCanClick())
        showRing(city);
}

Node* FunBuild::getGuideNode(const std::string& name)
{
    // Without m_buildFree this name falls through to the bubble's own search.
    if (name == "buildfree" && m_buildFree)
        return m_buildFree->getGuideNode(name);
    if (name == "hunt")
    {
        // The sign and its child must both be visible. Otherwise the answer is null, and the
        // bubble is not asked.
        Node* sign = m_signNode && m_signNode->isVisible() ? m_signNode->getChildByTag(100) : nullptr;
        return sign && sign->isVisible() ? m_signNode.getObject() : nullptr;
    }
    return m_buildState ? m_buildState->getGuideNode(name) : nullptr;
}

BuildingController* FunBuild::controller() const
{
    return FunBuildController::getInstance();
}
