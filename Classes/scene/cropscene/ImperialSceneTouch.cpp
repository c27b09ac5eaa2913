/*
 * Decides what a tap on the city hits and who answers it. The beginning of a touch picks the
 * target, a talk cell first and then a building; its end hands the tap to that building or to the
 * first hit among the other figures and places. m_canTouch and m_buildTapBusy keep a second tap
 * from falling into the first. Tapping to speed up runs beside this and ahead of those locks, with
 * SpeedUpControl holding the slot of the current series. Rings exist both in the city and in the
 * HUD, and questions about an open ring go to the HUD's.
 */
#include "Ext/CCAniNode.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/ScalarIn.h"
#include "controller/ActivityController.h"
#include "controller/CityZombieController.h"
#include "controller/FunBuildController.h"
#include "controller/FunctionOpenController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/SoundController.h"
#include "controller/SpeedUpControl.h"
#include "engine/base/Log.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/input/Touch.h"
#include "engine/layout/AnimationManager.h"
#include "engine/node/Scene.h"
#include "scene/cropscene/CommodityCCB.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/SeaMonsterCCB.h"
#include "scene/cropscene/SpeBuild.h"
#include "scene/cropscene/SpeBuildBtnsView.h"
#include "scene/cropscene/SpeedUpClickEffect.h"
#include "scene/cropscene/SpeedUpNode.h"
#include "scene/cropscene/TalkNoticeCell.h"
#include "scene/cropscene/WallBuild.h"
#include "view/popup/events/AnniversaryInfoView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/world/WorldTaskPopView.h"

#include <utility>

namespace
{
using enum FunBuildController::Type;

constexpr int wallSlot = 1;
constexpr int tagOfMark = 1000; // the anniversary's
constexpr int worldTaskBoard = 9990016;
constexpr int dungeon = 9990018;

constexpr std::pair<int, const char*> clickSounds[] = {{mainCity, "city_castle"},
                                                       {market, "city_market"},
                                                       {hospital, "city_hospital"},
                                                       {trapWorkshop, "city_hospital"},
                                                       {siegeWorkshop, "city_hospital"},
                                                       {lumberMill, "city_wood"},
                                                       {farm, "city_farm"},
                                                       {turret, "city_turret"},
                                                       {barracks, "city_barrack"},
                                                       {archeryRange, "city_barrack"},
                                                       {stable, "city_stable"},
                                                       {forge, "city_blacksmith"}};

const char* clickSound(int type)
{
    for (const auto& [of, sound] : clickSounds)
    {
        if (of == type)
            return sound;
    }
    // Types that the table lacks, such as the academy, sound like the walls.
    return "city_walls";
}

bool contains(const Node* node, const Touch* touch)
{
    // boundingBox is given in the parent's space, so the touch is converted to it; a node without
    // a parent counts as not hit.
    return node && node->getParent() &&
           node->boundingBox().containsPoint(node->getParent()->convertTouchToNodeSpace(touch));
}

/** Hands the tap to whoever says that it was hit. */
template <class Target>
bool tapped(Target* target, Touch* touch)
{
    // ccTouchEnded goes only to a target that has accepted the touch. A null target is a miss, so
    // callers may pass nodes that do not stand in the city.
    if (!target || !target->ccTouchBegan(touch))
        return false;
    target->ccTouchEnded(touch);
    return true;
}

bool canSpeedUp()
{
    return FunctionOpenController::share()->isOpenFunction("stamina_speedup");
}
} // namespace

bool ImperialScene::onBeginScroll(const Point& /*point*/)
{
    if (UIComponent* hud = UIComponent::getInstance())
        hud->hideDownList();
    // Dragging the city ends a running speed-up series, which is known by a touch id other than
    // -1.
    if (SpeedUpControl::getInstance()->getTouchID() != -1)
        SpeedUpControl::getInstance()->doTouchInvalid();
    reSetTalkTime();
    return true;
}

bool ImperialScene::isBattleShown() const
{
    return m_battleLayer->getChildrenCount() > 0;
}

/** The one that lies on top, or -1. */
int ImperialScene::buildingUnder(Touch* touch) const
{
    int found = -1;
    int best = 99999;
    for (int slot = 0; slot < slotCount; ++slot)
    {
        FunBuild* building = buildingAt(slot);
        // The lowest m_touchPriority wins, and the first slot wins a tie. If slots 3, 7 and 9 lie
        // under the finger with priorities 20, 5 and 5, the answer is slot 7, and slot 9 is not
        // even asked.
        if (!building || building->m_touchPriority >= best || !building->ccTouchBegan(touch))
            continue;
        found = slot;
        best = building->m_touchPriority;
    }
    return found;
}

void ImperialScene::onSingleTouchBegin(Touch* touch)
{
    m_touchBeganPoint = touch->getLocation();
    // Stands ahead of the lock below, so that taps faster than its 0.35 seconds still count
    // towards speeding up.
    doTouchSpeedUp(touch);
    reSetTalkTime();
    // Remembered until the touch ends: a touch that began under the lock stays ignored even if the
    // lock opens before the finger is lifted.
    m_isTouchIgnored = !m_canTouch || isBattleShown();
    if (m_isTouchIgnored)
        return;
    if (FunBuild* before = buildingAt(m_curTouchBuildId))
    {
        before->setWhite();
        before->stopShadow();
    }
    m_curTouchBuildId = -1;
    m_talkCellTouched = false;
    for (TalkNoticeCell* cell : m_talkCells)
    {
        if (!m_talkCellTouched)
            m_talkCellTouched = cell && cell->isVisible() && cell->ccTouchBegan(touch);
    }
    // A touched talk cell goes before the buildings: the id stays -1, which sends the end of the
    // touch to tapOther, and there the cells are asked first.
    if (!m_talkCellTouched)
        m_curTouchBuildId = buildingUnder(touch);
    if (m_curTouchBuildId == -1 || FunBuildController::getInstance()->m_moveMode)
        onResetLastBuildId();
}

void ImperialScene::onSingleTouchEnd(Touch* touch)
{
    doTouchEndSpeedUp();
    if (m_isTouchIgnored || !m_canTouch || isBattleShown())
        return;
    // Further taps are ignored until unLockTouch, due in 0.35 seconds. The rings are hidden before
    // the tap is handed on, because its target may open a new one.
    m_canTouch = false;
    scheduleOnce(&ImperialScene::unLockTouch, 0.35f);
    if (UIComponent* hud = UIComponent::getInstance())
    {
        hud->onHideHelperView();
        hud->onHideNpcBuild();
        hud->onHideSpeNpcBuild();
    }
    if (m_funBuildBtnsView)
        m_funBuildBtnsView->onHide();
    if (m_speBuildBtnsView)
        m_speBuildBtnsView->onHide();

    // False comes from a building tap that finds m_buildTapBusy still set; canSingleTouch is then
    // not scheduled anew.
    if (!(m_curTouchBuildId >= 0 ? tapBuilding(touch) : tapOther(touch)))
        return;
    CityZombieController* zombies = CityZombieController::enable() ? CityZombieController::shared() : nullptr;
    if (zombies && zombies->onClick(touch))
        LOG_INFO("find can't click bug 8");
    scheduleOnce(&ImperialScene::canSingleTouch, 0.2f);
}

bool ImperialScene::tapBuilding(Touch* touch)
{
    if (m_lastTouchBuildId == m_curTouchBuildId)
    {
        onResetLastBuildId(); // the second tap only closes its ring
        return true;
    }
    m_lastTouchBuildId = m_curTouchBuildId;
    FunBuild* building = buildingAt(m_curTouchBuildId);
    if (!building)
        return true;
    // Marks the tap as running and tells whether one already was; in that case the building hears
    // nothing of this one.
    if (std::exchange(m_buildTapBusy, true))
        return false;
    building->ccTouchEnded(touch);
    return true;
}

/** What stands in the city besides its buildings: the first that is hit takes the tap. */
bool ImperialScene::tapOther(Touch* touch)
{
    // In move mode a tap beside the buildings is swallowed, so that nothing else opens while one
    // is being moved.
    if (FunBuildController::getInstance()->m_moveMode || tapFigure(touch))
        return true;
    if (m_wallBuild && m_wallBuild->ccTouchBegan(touch))
    {
        // Its flames have opened its defence, and the building's buttons would lie on that panel.
        if (PopupViewController::getInstance()->getCurrentPopupView())
            return true;
        // From here the wall is treated like a building found by buildingUnder, so a second tap on
        // it closes its ring as well.
        m_curTouchBuildId = wallSlot;
        return tapBuilding(touch);
    }
    if (tapFountain(touch))
        return true;
    // Shown for a tap that got this far, even on bare ground; the outskirts are tested afterwards.
    if (UIComponent* hud = UIComponent::getInstance())
        hud->showClickEff(touch->getLocation());
    tapOutskirts(touch);
    return true;
}

bool ImperialScene::tapFigure(Touch* touch)
{
    for (TalkNoticeCell* cell : m_talkCells)
    {
        // Cells answer only if one was touched when the finger came down. They are tested again,
        // since the finger may have moved.
        if (m_talkCellTouched && cell && cell->isVisible() && tapped(cell, touch))
            return true;
    }
    for (const auto& [number, zone] : m_bigTileBuilds)
    {
        if (tapped(zone, touch))
            return true;
    }
    for (SpeBuild* building : specialBuildings())
    {
        if (tapped(building, touch))
            return true;
    }
    if (contains(m_desNode1, touch) ||
        (m_feedbackSprite && m_feedbackSprite->isVisible() && contains(m_feedbackSprite, touch)))
    {
        openFeedback();
        return true;
    }
    return tapped(m_dragonBuild.getObject(), touch);
}

bool ImperialScene::tapFountain(Touch* touch)
{
    if (contains(m_FountainTouchNode, touch))
    {
        playFountain();
        return true;
    }
    // getChildByTag gives null when the mark is not up, and contains takes that as a miss.
    if (!contains(m_fountainNode->getChildByTag(tagOfMark), touch))
        return false;
    if (Node* view = AnniversaryInfoView::create())
        Director::shared()->getRunningScene()->addChild(view);
    return true;
}

bool ImperialScene::tapOutskirts(Touch* touch)
{
    if (contains(m_crossClickNode, touch))
    {
        ActivityController::getInstance()->openCrossServerActivity();
        return true;
    }
    if (m_worldTaskBuild && m_worldTaskNode && m_worldTaskNode->isVisible() &&
        m_worldTaskBuild->ccTouchBegan(touch))
    {
        openWorldTasks();
        return true;
    }
    if (tapped(m_diXiaChengBuild.getObject(), touch))
    {
        tellGuide("SMC_", dungeon);
        return true;
    }
    return tapped(m_seaMonsterCCB.getObject(), touch) || tapped(m_dragonBuild1.getObject(), touch) ||
           tapped(m_commodityCCB.getObject(), touch);
}

void ImperialScene::openFeedback()
{
    SoundController::sharedSound()->playEffects("ui_confirm");
    if (auto* board = dynamic_cast<CCAniNode*>(static_cast<Node*>(m_desBuild.getObject())))
        board->playTimeline("Default");
    CCCommonUtils::showHelpShiftFAQ();
}

void ImperialScene::openWorldTasks()
{
    // The board opens from castle level 6. Below that the player gets a hint with this number, and
    // the first click is not saved, so it still counts as new later.
    if (FunBuildController::getInstance()->getMainCityLv() <= 5)
    {
        hint("102262", {"6", localText("7000057")});
        return;
    }
    tellGuide("SMC_", worldTaskBoard);
    if (WorldTaskPopView* view = WorldTaskPopView::create())
        openPanel(view);
    m_worldTaskBuild->onHideParticle();
    FunBuildController::getInstance()->saveFirstClickBuild(worldTaskBoard);
}

void ImperialScene::stopShadow(int buildKey)
{
    CameraScene::stopShadow(buildKey);
    const auto zone = m_bigTileBuilds.find(buildKey);
    if (zone != m_bigTileBuilds.end())
        zone->second->stopShadow();
    // The plate with its name goes as well.
    if (m_funBuildBtnsView && m_funBuildBtnsView->isShow(buildKey))
        m_funBuildBtnsView->onHide();
}

void ImperialScene::gotoBuildAndOpen(FunBuild* building)
{
    if (building && building->getBuildInfo())
        building->showFunList();
}

void ImperialScene::onYesGoto()
{
    if (FunBuild* building = nodeOf(m_showFunListBuild))
        building->showFunList();
}

// Rings

void ImperialScene::onShowBtnsView(int x, int y, int buildKey, float scale)
{
    SoundController::sharedSound()->playEffects(clickSound(buildKey / 1000));
    if (m_funBuildBtnsView)
    {
        m_funBuildBtnsView->setPosition(static_cast<float>(x), static_cast<float>(y));
        m_funBuildBtnsView->onShow(buildKey, scale, 1);
    }
    if (UIComponent* hud = UIComponent::getInstance())
        hud->onShowNpcBuild(buildKey, scale);
}

void ImperialScene::onShowSpeBtnsView(int x, int y, int id)
{
    UIComponent* hud = UIComponent::getInstance();
    // A second call for the id that is already shown closes the rings in the HUD and in the city,
    // so the same target opens and closes them.
    if (m_hudSpeBuildBtnsView && m_hudSpeBuildBtnsView->isVisible() &&
        m_hudSpeBuildBtnsView->getBuildId() == id)
    {
        hud->onHideSpeNpcBuild();
        if (m_speBuildBtnsView)
            m_speBuildBtnsView->onHide();
        return;
    }
    if (hud)
        hud->onShowSpeNpcBuild(id);
    if (!m_speBuildBtnsView)
        return;
    m_speBuildBtnsView->setPosition(static_cast<float>(x), static_cast<float>(y));
    m_speBuildBtnsView->onShow(id, 1);
}

bool ImperialScene::isShowBtnView(int buildKey)
{
    return m_hudFunBuildBtnsView && m_hudFunBuildBtnsView->isShow(buildKey);
}

void ImperialScene::hideAllBuildBtnTips()
{
    if (m_hudFunBuildBtnsView)
        m_hudFunBuildBtnsView->hideAllBuildBtnTips();
}

bool ImperialScene::speedUPHandShow()
{
    return m_hudFunBuildBtnsView && m_hudFunBuildBtnsView->speedUPHandShow();
}

int ImperialScene::getShowListBuildId()
{
    // A building's ring goes before that of a special building; -1 means that there is neither.
    const int building = m_hudFunBuildBtnsView ? m_hudFunBuildBtnsView->getBuildId() : -1;
    if (building != -1)
        return building;
    return m_hudSpeBuildBtnsView ? m_hudSpeBuildBtnsView->getBuildId() : -1;
}

bool ImperialScene::isListShow()
{
    return (m_hudFunBuildBtnsView && m_hudFunBuildBtnsView->isVisible()) ||
           (m_hudSpeBuildBtnsView && m_hudSpeBuildBtnsView->isVisible());
}

// Tapping to speed up

void ImperialScene::doTouchSpeedUp(Touch* touch)
{
    if (!canSpeedUp())
        return;
    m_curQuickTouchId = -1;
    SpeedUpControl* control = SpeedUpControl::getInstance();
    // Stops at the first slot that is hit. Unlike in buildingUnder, m_touchPriority plays no part
    // here.
    for (int slot = 0; slot < slotCount && m_curQuickTouchId == -1; ++slot)
    {
        FunBuild* building = buildingAt(slot);
        if (!building || !building->touchInTouchNode(touch))
            continue;
        m_curQuickTouchId = slot;
        Point top;
        Point bottom;
        building->setSpeedUpNodePoint(top, bottom);
        if (m_speedUpNode)
            m_speedUpNode->setSpeedUpBarPos(top, bottom);
    }
    // A series is bound to its slot: while slot 4 is being sped up, a touch on slot 7 or beside
    // the buildings ends it.
    const bool isFirst = control->getTouchID() == -1;
    if (m_curQuickTouchId == -1 || (!isFirst && control->getTouchID() != m_curQuickTouchId))
    {
        control->doTouchInvalid();
        return;
    }
    if (isFirst && !(isListShow() && control->curBuildCanSpeed()))
        return; // it only opens the ring, collects, or drags the city
    // Asked on the first tap and on the later ones alike; without enough energy the tap goes no
    // further.
    if (!control->checkEneryEnough())
    {
        control->checkPopUseEnery();
        return;
    }
    // The first tap brings up the bar and notes the start and end of the queue as they are at that
    // moment. Only the taps after it reach doTouchValid.
    if (isFirst)
    {
        if (!control->checkShowSpeedUpBar())
            return;
        control->setFirstClickEndTime(control->getCurQueueEndTime());
        control->setFirstClickStartTime(control->getCurQueueStartTime());
    }
    else if (control->getQidByCurUpBuilding() != -1 || control->clickBuildToGetRes())
    {
        // clickBuildToGetRes is called only when no queue id was found, so a building with a
        // running queue does not try to collect.
        control->doTouchValid();
    }
    else
    {
        control->doTouchInvalid();
    }
}

void ImperialScene::doTouchEndSpeedUp()
{
    if (!canSpeedUp())
        return;
    // With a series running, the end of the touch belongs to it, and the guide is not told of a
    // click.
    const int slot = SpeedUpControl::getInstance()->getTouchID();
    if (slot != -1)
    {
        post(SpeedUpControl::touchEnded, slot);
        return;
    }
    // Outside a series, a guide step whose area contains CLICK_ is reported for a tap anywhere in
    // the city.
    const std::string area = CCCommonUtils::getPropById(GuideController::share()->getCurGuideID(), "area");
    if (area.find("CLICK_") != std::string::npos)
        tellGuide(area);
}

/** Null when the object is no slot number or nothing stands there. */
FunBuild* ImperialScene::buildingOf(RefObject* slot) const
{
    // Falls back to -1, which matches no slot, as the remainder of a positive key runs from 0 to
    // 999.
    const int number = numberIn(slot, -1);
    for (const auto& [key, building] : m_buildItems)
    {
        if (key % 1000 == number)
            return building;
    }
    return nullptr;
}

void ImperialScene::showTouchBeganSpeedUpAct(RefObject* slot)
{
    FunBuild* building = buildingOf(slot);
    if (!building)
        return;
    building->showTouchBeganSpeedUpAct();
    showSpeedUpTouchEffect(m_touchBeganPoint);
}

void ImperialScene::showTouchEndSpeedUpAct(RefObject* slot)
{
    if (FunBuild* building = buildingOf(slot))
        building->showTouchEndSpeedUpAct();
}

void ImperialScene::showSpeedUpTouchEffect(const Point& point)
{
    UIComponent* hud = UIComponent::getInstance();
    if (!hud || !hud->m_collectNode)
        return;
    // Made once and then reused, so that quick taps replay one effect instead of piling up new
    // ones.
    if (!m_speedUpClickEffect)
    {
        m_speedUpClickEffect = SpeedUpClickEffect::create();
        if (!m_speedUpClickEffect)
            return;
        hud->m_collectNode->addChild(m_speedUpClickEffect);
    }
    // The point is the touch location kept by onSingleTouchBegin; the effect lives in the HUD's
    // node and needs it in that node's space.
    m_speedUpClickEffect->setPosition(hud->m_collectNode->convertToNodeSpace(point));
    m_speedUpClickEffect->play();
}

// This and the four methods below pass the call on and do nothing while m_speedUpNode is null.
void ImperialScene::showSpeedUpNode()
{
    if (m_speedUpNode)
        m_speedUpNode->showSpeedUpNode();
}

void ImperialScene::hideSpeedUpNode()
{
    if (m_speedUpNode)
        m_speedUpNode->hideSpeedUpNode();
}

void ImperialScene::showResSpeedUp()
{
    if (m_speedUpNode)
        m_speedUpNode->showResSpeedUp();
}

void ImperialScene::refreshResSpeedUp()
{
    if (m_speedUpNode)
        m_speedUpNode->refreshResSpeedUp();
}

void ImperialScene::refreshQueueNode(int qid)
{
    if (m_speedUpNode)
        m_speedUpNode->refreshQueueNode(qid);
}
