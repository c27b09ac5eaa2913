/*
 * Keeps the open ring in step with its building. Every frame it fetches the record again and
 * closes the ring if the building is gone or its work has begun or ended; otherwise it refreshes
 * the job and the offered item. It also lays the buttons out again when that item disappears,
 * picks the one tip that fits the current quest or job, and places the finger that shows where to
 * tap. The tutorial asks here for the nodes it wants to point at. m_wasBusy, set when the ring
 * opens, is the state that later frames are compared with.
 */
#include "Ext/Bindings.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "controller/FunBuildController.h"
#include "controller/GuideController.h"
#include "controller/QuestController.h"
#include "controller/QueueController.h"
#include "controller/SceneController.h"
#include "controller/SpeedUpControl.h"
#include "controller/WorldController.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/hud/UIComponent.h"

#include <algorithm>

// What keeps the ring up to date, its tips, and the buttons that the tutorial points at.

namespace
{
using enum FunBuildController::Type;

constexpr int noQueue = QueueController::noQueue;
// Marks the finger among the children of the tip node, so that it is loaded once and found again
// later.
constexpr int fingerTag = 1;
constexpr const char* finger = "GuideClickFinger";
} // namespace

void FunBuildBtnsView::onExit()
{
    hideClickTips();
    BuildBtnsView::onExit();
}

// Refresh

/** Finds the record anew: the building may be gone, or its work over. Then the ring closes. */
bool FunBuildBtnsView::isUpToDate()
{
    // A pointer kept from an earlier frame could be out of date, so it is replaced on each check.
    // It may be null after a false result.
    m_buildInfo = FunBuildController::getInstance()->getFunbuildById_2(m_buildKey);
    // A ring opened over an upgrading building has m_wasBusy true. When the upgrade ends, isBusy
    // turns false, the two differ, and the ring closes instead of showing buttons for work that is
    // over.
    if (m_buildInfo && isBusy() == m_wasBusy)
        return true;
    onHideShadow(true);
    return false;
}

/** Its buttons hear of a touch before any dialog does. */
void FunBuildBtnsView::onPopupIn(RefObject* /*unused*/)
{
    if (isVisible() && !getIsInHideState())
        onHideShadow(true);
}

void FunBuildBtnsView::onEnterFrame(float /*seconds*/)
{
    // isUpToDate comes last because it can close the ring, which must not happen to one that is
    // hidden or already closing.
    if (!isVisible() || getIsInHideState() || !isUpToDate())
        return;
    refreshJob();
    refreshItem();
}

/** How the buttons stand when the item's is gone. */
std::vector<int> FunBuildBtnsView::orderWithoutItem(bool wasSpeedUp) const
{
    // The result lists button numbers from the first place in the row on. The first order is for a
    // boost item that is gone, the rest for an item that hurried a job.
    if (!wasSpeedUp)
        return {3, 2, 1, 4};
    if (m_buildInfo->state == FunBuildInfo::idle)
    {
        const bool isDrilling = m_buildType == academy || m_buildType == trapWorkshop ||
                                (m_buildType >= barracks && m_buildType <= siegeWorkshop);
        return isDrilling ? std::vector{2, 1, 3} : std::vector{1, 2};
    }
    const bool isBuilt =
        m_buildInfo->state == FunBuildInfo::constructing || m_buildInfo->state == FunBuildInfo::upgrading;
    // Applies to building work on a type with neither a queue nor an output of its own. m_btnCount
    // then tells how many buttons showEntries put up: 4 means that both extra entries are there.
    if (isBuilt && !hasQueue() && !isResourceBuilding())
    {
        if (m_btnCount == 4)
            return {1, 2, 4, 3};
        if (m_btnCount == 3)
            return {2, 1, 3};
    }
    return {1, 2};
}

void FunBuildBtnsView::placeWithoutItem(bool wasSpeedUp)
{
    const std::vector<int> order = orderWithoutItem(wasSpeedUp);
    for (const int number : {3, 4})
    {
        // An order such as 1, 2 says nothing about button 3. If that button is visible, the
        // general layout takes over.
        if (m_slots[number - 1].container->isVisible() && !std::ranges::count(order, number))
            return setNodesPosition(); // it would lie under another one
    }
    // Places count from 0 and buttons from 1: the order 2, 1, 3 puts button 2 at place 0 and
    // button 1 at place 1.
    int place = 0;
    for (const int number : order)
        m_slots[number - 1].container->setPosition(placeInRow(place++));
}

/** What lies beside the bar stays the city's. */
void FunBuildBtnsView::touchBeside(Touch* touch)
{
    ImperialScene* city = SceneController::getInstance()->getImperialScene();
    FunBuild* building = city ? city->getFunBuildById(m_buildKey) : nullptr;
    // A touch on the building itself leaves the ring open, since tapping it is what the tips ask
    // for.
    if (building && !building->touchInTouchNode(touch))
    {
        building->setWhite();
        building->stopShadow();
        onHideShadow(true);
    }
}

// Tips

void FunBuildBtnsView::hideAllBuildBtnTips()
{
    // The number is the count of nodes that follow, so both have to change together.
    CCCommonUtils::setNodeShow(false, 4, m_clickUpTips.getObject(), m_trainTips.getObject(),
                               m_buildUpTips.getObject(), m_useSpeedToolTips.getObject());
}

void FunBuildBtnsView::checkShowSpeedUpTips()
{
    // Tapping helps a resource building, a building whose own queue has a job, or one that is
    // being built. Jobs of the last kind have queue type 0 and are found by the building's key as
    // text.
    const bool canTap =
        SpeedUpControl::getInstance()->isResBuildByPos(m_buildInfo->pos) || hasQueueCurBuild() ||
        QueueController::getInstance()->getMinTimeQidByType(0, std::to_string(m_buildKey)) != noQueue;
    // Replaces the visibility that onShow gave this node, so it has to run after that.
    m_container->setVisible(canTap && m_speedupOpen && m_showMode == 1);
    m_container->setPosition(m_nameNode->getPositionX() + 15, m_nameNode->getPositionY() - 50);
}

void FunBuildBtnsView::addFunctionTips()
{
    if (GuideController::share()->isInTutorial())
        return;
    // An empty node has not been given its effect yet. Testing for children keeps later showings
    // from loading it again.
    for (Node* tip : partsOf(m_buildUpTips, m_trainTips))
        if (!tip->getChildrenCount())
            CCBLoadFile("gameUI_effect", tip, nullptr);
    // Starts from nothing shown, so that at most one tip is visible after the choice below.
    hideAllBuildBtnTips();

    QuestController* quests = QuestController::getInstance();
    const bool isUpgrading = m_buildInfo->state == FunBuildInfo::upgrading;
    // The last two digits of the key are the position: 403002 gives 2.
    const bool isResource = SpeedUpControl::getInstance()->isResBuildByPos(m_buildKey % 100);
    // The order is a ranking: quest kind 5 wins over kind 3, both win over a running job, and kind
    // 2 comes last.
    if (quests->getCurQuestIsDoing(5, m_buildType))
        m_clickUpTips->setVisible(true);
    else if (!isResource && quests->getCurQuestIsDoing(3, m_buildType))
        m_trainTips->setVisible(true);
    else if (isUpgrading || (!isResource && hasQueueCurBuild()))
        showItemOrPressTip();
    else if (quests->getCurQuestIsDoing(2, m_buildType))
        m_buildUpTips->setVisible(true);
}

void FunBuildBtnsView::showItemOrPressTip()
{
    const bool isTired = WorldController::getInstance()->currentStamina <= 0;
    // The item is asked for only when the stamina is used up, because asking also puts it on
    // button 5.
    const bool hasItem = isTired && onUpdateToolBtn(0);
    m_useSpeedToolTips->setVisible(hasItem);
    m_clickUpTips->setVisible(!hasItem);
}

/** The buttons go, and a finger shows where to tap the building. */
void FunBuildBtnsView::showClickTips()
{
    if (!m_canClick || isPressRedirected())
        return;
    m_npcTipNode->setVisible(false);
    m_toolNode->setVisible(false);
    GuideController* guide = GuideController::share();
    if (!guide->isInTutorial())
    {
        m_clickTipsNode->setVisible(true);
        // The finger stays a child after the tips are hidden, so later calls merely show it again.
        if (!m_clickTipsNode->getChildByTag(fingerTag))
        {
            UIComponent::getInstance()->hideHandArrow();
            // If the current guide step already uses the same finger, a second one would lie over
            // it.
            if (CCCommonUtils::getPropById(guide->getCurGuideID(), "areaccb") != finger)
            {
                Node* hand = Node::create();
                CCBLoadFile(finger, hand, nullptr);
                m_clickTipsNode->addChild(hand, 1, fingerTag);
            }
        }
    }
    // The position is worked out on each call, as the city may have moved since the last one.
    m_clickTipsNode->setPosition(getTouchPosition());
}

void FunBuildBtnsView::hideClickTips()
{
    // The node exists only once the layout has been loaded, and this can be called without it.
    if (m_clickTipsNode)
        m_clickTipsNode->setVisible(false);
}

bool FunBuildBtnsView::speedUPHandShow()
{
    return m_clickTipsNode && m_clickTipsNode->isVisible();
}

Point FunBuildBtnsView::getTouchPosition()
{
    ImperialScene* city = SceneController::getInstance()->getImperialScene();
    FunBuild* building = city ? city->getFunBuildById(m_buildKey) : nullptr;
    Node* area = building ? building->getTouchNode() : nullptr;
    Node* parent = m_clickTipsNode->getParent();
    // Without a building on the scene there is nothing to point at, and the origin is returned.
    if (!area || !parent)
        return {};
    const Size size = area->getContentSize();
    // Takes the middle of the touch area through world coordinates into those of the tip's parent.
    // An area of 200 by 100 starts from the point 100, 50.
    return parent->convertToNodeSpace(area->convertToWorldSpace(Point(size.width / 2, size.height / 2)));
}

// The tutorial

Node* FunBuildBtnsView::getBtnNode(const std::string& name)
{
    const Slot& last = m_slots[5];
    if (name == "speedup")
        return m_slots[4].button;
    // The tutorial gets the button only when it is visible and has reached full size; until then
    // the answer is null.
    if (name == "speedupclick" || name == "FU_MO_BTN")
        return last.container->isVisible() && last.button->getScale() >= 1 ? last.button.getObject()
                                                                           : nullptr;
    return BuildBtnsView::getBtnNode(name);
}

Node* FunBuildBtnsView::getGuideNode(const std::string& name)
{
    // The name from an earlier request is dropped first, so the base class starts without it.
    m_guideBtnName.clear();
    return BuildBtnsView::getGuideNode(name);
}
