/*
 * Shows the city's work on the head-up display: the marches under way, one or two build queues,
 * the resource bars that the city's level has opened, the red frame of a warning and the message
 * while a building is moved. The marches are built anew from the global queue map at each update,
 * not changed in place. The controllers are asked at the moment of a call, so a change in them
 * appears here only with the next one.
 */
#include "view/popup/hud/UIComponent.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/EnemyInfoController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "controller/SceneController.h"
#include "controller/WorldController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/queues/BuildQueueCell.h"
#include "view/popup/queues/BuildQueueView.h"

// The city's queues, its resource bar and the moving of buildings

static constexpr int firstBuildQueue = 1101;
static constexpr int secondBuildQueue = 1102;
static constexpr int secondQueueLevel = 3; // of the main city
static constexpr int noQueue = QueueController::noQueue;
// Marches stand side by side: the third, with two before it, is at 2 * 90 = 180.
static constexpr float rowWidth = 90;

// Marches

/** The march's own queue has type 5; 16 to 27 show the same march by what it does. */
static bool isMarchOnItsWay(const QueueInfo& queue)
{
    if (queue.type != 5 && (queue.type < 16 || queue.type > 27))
        return false;
    WorldController* world = WorldController::getInstance();
    // The queue's uuid leads to the march. A queue without one, a black knight's march or a queue
    // whose time is over does not count.
    const auto march = world->marchInfo.find(queue.uuid);
    return march != world->marchInfo.end() && march->second.marchType != MarchMethodType::blackKnight &&
           queue.updateTime >= world->getTime();
}

void UIComponent::onCreateCropSceneUI()
{
    m_queueCell->removeAllChildren();
    int count = 0;
    for (const auto& [qid, queue] : GlobalData::shared()->queueMap)
    {
        if (!isMarchOnItsWay(queue))
            continue;
        if (Node* row = BuildQueueView::create(queue.key, qid, queue.type, count, false, -1))
        {
            row->setPosition(rowWidth * static_cast<float>(count), -5);
            m_queueCell->addChild(row, 0, qid);
        }
        // Counts the march even if its view could not be made, so the next one still gets its own
        // place.
        ++count;
    }
    m_queueCount = count;
}

void UIComponent::onAddQueue(RefObject* /*object*/)
{
    onCreateCropSceneUI();
}

void UIComponent::onCDExpansion(RefObject* /*sender*/, unsigned /*event*/)
{
    onCancelMoveBuild();
    // Read before the sprites change: one is set to the opposite of this and the other to its
    // value, so a press swaps them.
    const bool wasExpandable = m_sprExpansion->isVisible();
    m_sprExpansion->setVisible(!wasExpandable);
    m_sprPack->setVisible(wasExpandable);
    onCreateCropSceneUI();
}

// Build queues

static BuildQueueCell* addBuildCell(Node* holder, int qid)
{
    BuildQueueCell* cell = BuildQueueCell::create(qid);
    if (cell)
        holder->addChild(cell);
    return cell;
}

void UIComponent::updateBuildState(bool show, int /*value*/)
{
    m_buildNode->removeAllChildren();
    m_buildNode2->removeAllChildren();
    // The cells were removed with their holders' children, so the pointers must not outlast them.
    m_buildCell = nullptr;
    m_buildCell2 = nullptr;
    if (!show)
        return;
    m_buildCell = addBuildCell(m_buildNode, firstBuildQueue);
    if (FunBuildController::getInstance()->getMainCityLv() >= secondQueueLevel)
        m_buildCell2 = addBuildCell(m_buildNode2, secondBuildQueue);
}

// Adds the second cell while the main city is at exactly level 3, without rebuilding the first;
// above that level updateBuildState adds it. The first cell has to be there, and a second call
// adds nothing.
void UIComponent::onOpenShowBuildQueue2()
{
    if (m_buildCell && !m_buildCell2 &&
        FunBuildController::getInstance()->getMainCityLv() == secondQueueLevel)
        m_buildCell2 = addBuildCell(m_buildNode2, secondBuildQueue);
}

// Leads to the building of the type 0 queue that the controller picks by least time. Without such
// a queue, or without a city scene, nothing happens.
void UIComponent::onGoToBuilding()
{
    const int qid = QueueController::getInstance()->getMinTimeQidByType(0);
    const auto& queues = GlobalData::shared()->queueMap;
    const auto queue = queues.find(qid);
    ImperialScene* city = SceneController::getInstance()->getImperialScene();
    if (qid != noQueue && queue != queues.end() && city)
        city->onMoveToBuildAndOpen(wholeOf(queue->second.key), 4, 0.25F, false, false);
}

// The warning of an attack

void UIComponent::onShowFrameEff(RefObject* /*object*/)
{
    // Clears the last frame first, so frames do not pile up and an alert of another kind leaves
    // none.
    onHideFrameEff(nullptr);
    const int alert = EnemyInfoController::getInstance()->currentAlertKind;
    if (alert != 0 && alert != 4 && alert != 8 && alert != 9)
        return;
    constexpr float enlarged = 20; // the red edge is drawn small
    NineSprite* frame = NineSprite::create("Spine/Single/red_frame_test.png");
    if (!frame)
        return;
    const Size window = Director::shared()->getWinSize();
    frame->setAnchorPoint({0.5F, 0.5F});
    frame->setScale(enlarged);
    // Size and scale cancel out: a window 1,280 wide gives a frame of 64, drawn 20 times as large.
    frame->setContentSize({window.width / enlarged, window.height / enlarged});
    frame->setOpacity(0);
    m_frameEffNode->addChild(frame);
    // One second up to 200 and one down to 0, repeated until onHideFrameEff removes the frame.
    frame->runAction(RepeatForever::create(Sequence::create(FadeTo::create(1, 200), FadeTo::create(1, 0))));
}

void UIComponent::onHideFrameEff(RefObject* /*object*/)
{
    m_frameEffNode->stopAllActions();
    m_frameEffNode->removeAllChildren();
}

// The resource bar

void UIComponent::showResBar()
{
    const int scene = SceneController::getInstance()->currentSceneId;
    if (scene == SceneController::sceneWorld || scene == SceneController::sceneDragonValley)
        return;
    FunBuildController* builds = FunBuildController::getInstance();
    const int level = builds->getMainCityLv();
    m_stoneBarNode->setVisible(level >= builds->m_stoneOpenLv);
    m_ironBarNode->setVisible(level >= builds->m_ironOpenLv);
}

// Mode 1 swaps the common bars for the two dragon bars. On the way back showResBar decides on iron
// and stone, since a low city level keeps them hidden.
void UIComponent::onChangeShowRes(int mode)
{
    const bool isDragon = mode == 1;
    CCCommonUtils::setNodeShow(isDragon, 2, m_dragonFoodBarNode.getObject(), m_dragonGoldBarNode.getObject());
    CCCommonUtils::setNodeShow(!isDragon, 2, m_woodBarNode.getObject(), m_foodBarNode.getObject());
    if (isDragon)
        CCCommonUtils::setNodeShow(false, 2, m_ironBarNode.getObject(), m_stoneBarNode.getObject());
    else
        showResBar();
}

void UIComponent::setFoodColor() {}

// Moving a building

void UIComponent::onShowMoveBuild(RefObject* /*object*/)
{
    m_MoveBuildMsgNode->setVisible(true);
    const bool isPicked = !FunBuildController::getInstance()->m_movePositions.empty();
    m_moveBuildLabel->setString(localText(isPicked ? "102368" : "102366"));
}

void UIComponent::onCancelMoveBuild()
{
    // Lets onCDExpansion call this at any time: without the message there is no move to cancel.
    if (!m_MoveBuildMsgNode->isVisible())
        return;
    FunBuildController::getInstance()->CancelMoveBuild();
    m_MoveBuildMsgNode->setVisible(false);
}
