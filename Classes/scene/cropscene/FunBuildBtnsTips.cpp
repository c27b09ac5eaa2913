#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/FunBuildController.h"
#include "controller/GuideController.h"
#include "controller/PopupViewController.h"
#include "controller/QuestController.h"
#include "controller/QueueController.h"
#include "controller/SceneController.h"
#include "controller/SpeedUpControl.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/text/SystemLabel.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "model/ServerTime.h"
#include "model/ToolInfo.h"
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
constexpr int fingerTag = 1;
constexpr const char* finger = "GuideClickFinger";
} // namespace

void FunBuildBtnsView::onEnter()
{
    CCAniNode::onEnter();
    schedule(&FunBuildBtnsView::onEnterFrame, 1);
    TouchDispatcher::shared()->addTargetedDelegate(this, -95, true);
    CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(this, &FunBuildBtnsView::onPopupIn,
                                                                      PopupViewController::popupIn);
}

void FunBuildBtnsView::onExit()
{
    hideClickTips();
    unschedule(&FunBuildBtnsView::onEnterFrame);
    TouchDispatcher::shared()->removeDelegate(this);
    CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(this, PopupViewController::popupIn);
    CCAniNode::onExit();
}

// Refresh

/** Finds the record anew: the building may be gone, or its work over. Then the ring closes. */
bool FunBuildBtnsView::isUpToDate()
{
    m_buildInfo = FunBuildController::getInstance()->getFunbuildById_2(m_buildKey);
    if (m_buildInfo && (m_buildInfo->state != FunBuildInfo::idle) == m_wasBusy)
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
    if (!isVisible() || getIsInHideState() || !isUpToDate())
        return;
    if (m_qid != noQueue)
        refreshJob();
    refreshItem();
}

void FunBuildBtnsView::priceJob(const QueueInfo& queue)
{
    m_leftTime = std::max(0, secondsLeft(queue));
    m_speedGold = QueueController::getGoldToEnd(queue);
}

void FunBuildBtnsView::refreshJob()
{
    const auto& queues = GlobalData::shared()->queueMap;
    const auto found = queues.find(m_qid);
    if (found == queues.end())
        return;
    const QueueInfo& queue = found->second;
    priceJob(queue);
    if (QueueController::isEndFree(queue))
        onHideShadow(true); // its bubble offers that
    else if (queue.type != QueueInfo::building && m_leftTime <= 0)
    {
        if (ImperialScene* city = SceneController::getInstance()->getImperialScene())
            city->setUnMoveScence(false);
        tellGuide("BU_", m_buildType, "_cd");
        onHideShadow(true);
    }
    m_goldLabel->setString(CC_ITOA(m_speedGold));
}

/** How the buttons stand when the item's is gone. */
std::vector<int> FunBuildBtnsView::orderWithoutItem(bool wasSpeedUp) const
{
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
    if (isBuilt && !hasQueue() && !isResourceBuilding())
    {
        if (m_btnCount == 4)
            return {1, 2, 4, 3};
        if (m_btnCount == 3)
            return {2, 1, 3};
    }
    return {1, 2};
}

/** The last item was used: another one, or one button less. */
void FunBuildBtnsView::refreshItem()
{
    const Slot& slot = m_slots[4];
    if (m_toolItemId <= 0 || !slot.container || !slot.container->isVisible())
        return;
    ToolInfo& item = toolOf(m_toolItemId);
    if (item.getCNT() > 0 || (item.type == 2 && onUpdateToolBtn(0)))
        return;
    showButton(5, false);
    std::erase(m_showNodes, slot.container.getObject());
    const std::vector<int> order = orderWithoutItem(item.type == 2);
    for (const int number : {3, 4})
    {
        const Node* other = m_slots[number - 1].container;
        if (other && other->isVisible() && !std::ranges::count(order, number))
            return setNodesPosition(); // it would lie under another one
    }
    const std::vector<Point>& row = m_posMap[static_cast<int>(order.size())];
    for (size_t i = 0; i < order.size(); ++i)
    {
        if (Node* container = m_slots[order[i] - 1].container)
            container->setPosition(row[i]);
    }
}

// Touches: the buttons come first, and what lies beside the bar stays the city's.

bool FunBuildBtnsView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    if (m_showMode == 1 || !isVisible())
        return false;
    if (m_touchNode->isVisible() && isTouchInside(m_touchNode, touch))
        return true;
    ImperialScene* city = SceneController::getInstance()->getImperialScene();
    FunBuild* building = city ? city->getFunBuildById(m_buildKey) : nullptr;
    if (building && !building->touchInTouchNode(touch))
    {
        building->setWhite();
        building->stopShadow();
        onHideShadow(true);
    }
    return false;
}

// Tips

void FunBuildBtnsView::hideAllBuildBtnTips()
{
    CCCommonUtils::setNodeShow(false, 4, m_clickUpTips.getObject(), m_trainTips.getObject(),
                               m_buildUpTips.getObject(), m_useSpeedToolTips.getObject());
}

void FunBuildBtnsView::checkShowSpeedUpTips()
{
    const bool canTap =
        SpeedUpControl::getInstance()->isResBuildByPos(m_buildInfo->pos) || hasQueueCurBuild() ||
        QueueController::getInstance()->getMinTimeQidByType(0, std::to_string(m_buildKey)) != noQueue;
    m_container->setVisible(canTap && m_speedupOpen && m_showMode == 1);
    m_container->setPosition(m_nameNode->getPositionX() + 15, m_nameNode->getPositionY() - 50);
}

void FunBuildBtnsView::addFunctionTips()
{
    if (GuideController::share()->isInTutorial())
        return;
    for (Node* tip : {m_buildUpTips.getObject(), m_trainTips.getObject()})
    {
        if (tip && !tip->getChildrenCount())
            CCBLoadFile("gameUI_effect", tip, nullptr);
    }
    hideAllBuildBtnTips();

    QuestController* quests = QuestController::getInstance();
    const bool isUpgrading = m_buildInfo->state == FunBuildInfo::upgrading;
    const bool isResource = SpeedUpControl::getInstance()->isResBuildByPos(m_buildKey % 100);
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
        if (!m_clickTipsNode->getChildByTag(fingerTag))
        {
            UIComponent::getInstance()->hideHandArrow();
            if (CCCommonUtils::getPropById(guide->getCurGuideID(), "areaccb") != finger)
            {
                Node* hand = Node::create();
                CCBLoadFile(finger, hand, nullptr);
                m_clickTipsNode->addChild(hand, 1, fingerTag);
            }
        }
    }
    m_clickTipsNode->setPosition(getTouchPosition());
}

void FunBuildBtnsView::hideClickTips()
{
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
    if (!area || !parent)
        return {};
    const Size size = area->getContentSize();
    return parent->convertToNodeSpace(area->convertToWorldSpace(Point(size.width / 2, size.height / 2)));
}

// The tutorial

Node* FunBuildBtnsView::getBtnNode(const std::string& name)
{
    const auto shown = [this](int number) -> Node*
    {
        const Slot& slot = m_slots[number - 1];
        return slot.container && slot.container->isVisible() && slot.button && slot.button->getScale() >= 1
                   ? slot.button.getObject()
                   : nullptr;
    };
    if (name == "up")
        return m_slots[0].button;
    if (name == "detail")
        return m_slots[1].button;
    if (name == "soldier" || name == "science" || name == "forge")
        return m_slots[2].button;
    if (name == "speedup")
        return m_slots[4].button;
    if (name == "cd")
        return shown(1);
    if (name == "speedupclick" || name == "FU_MO_BTN")
        return shown(6);
    return nullptr;
}

Node* FunBuildBtnsView::getGuideNode(const std::string& name)
{
    const bool isReady = m_canClick && isVisible() && m_toolNode->isVisible() && m_toolNode->getScale() >= 1;
    Node* button = isReady ? getBtnNode(name) : nullptr;
    m_guideBtnName = button ? name : "";
    return button;
}

void FunBuildBtnsView::onGuidClick()
{
    const std::string name = m_guideBtnName;
    m_guideBtnName.clear();
    if (name == "up" || name == "cd")
        onBtn1Click(nullptr, 0);
    else if (name == "detail")
        onBtn2Click(nullptr, 0);
    else if (name == "soldier" || name == "science" || name == "forge")
        onBtn3Click(nullptr, 0);
    else if (name == "speedup")
        onBtn5Click(nullptr, 0);
    else if (name == "speedupclick")
        onBtn6Click(nullptr, 0);
    else
        m_guideBtnName = name;
}
