#include "view/popup/store/ToolCreateView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CCThreadManager.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "controller/ToolController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/equipment/EquipmentBagView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr int workshop = 430000;
constexpr int jobPictureSize = 120;

QueueController* queues()
{
    return QueueController::getInstance();
}

Sprite* createPicture(int itemId)
{
    return CCLoadSprite::createSprite(CCCommonUtils::getIcon(std::to_string(itemId)), true,
                                      CCLoadSpriteType::goods);
}

std::vector<std::string> jobsOf(const std::string& allId)
{
    return CCCommonUtils::splitString(allId, ";");
}

void replaceContent(Node* holder, Sprite* picture)
{
    holder->removeAllChildren();
    if (picture)
        holder->addChild(CCCommonUtils::setSpriteMaxSize(picture, jobPictureSize));
}
} // namespace

ToolCreateView* ToolCreateView::create()
{
    return createWith<ToolCreateView>(static_cast<bool (ToolCreateView::*)()>(&ToolCreateView::init));
}

bool ToolCreateView::init()
{
    constexpr int lightInTheMiddle = 2;
    if (!ArcPopupBaseView::init(lightInTheMiddle))
        return false;
    useSheets(this, {4, 11});
    m_buildKey = FunBuildController::getInstance()->getMaxLvBuildByType(workshop);
    if (m_buildKey == 0)
        return false;
    const Size window = getContentSize();
    CCBLoadFile("ToolCreateView", this, this);
    setContentSize(window);
    m_flyNode->setVisible(false);
    const int extraHeight = static_cast<int>(getExtendHeight());
    m_queueNode->setPositionY(m_queueNode->getPositionY() -
                              static_cast<float>(std::min(70, extraHeight / 4)));

    m_mateIds = ToolController::getInstance()->m_makeTools;
    for (size_t i = 0; i < std::min<size_t>(m_mateIds.size(), slotCount); ++i)
    {
        Sprite* picture = CCCommonUtils::setSpriteMaxSize(createPicture(m_mateIds[i]), 90);
        picture->setPosition(58, 58);
        m_toolNodes[i]->addChild(picture);
    }
    m_tipNode->setVisible(false);
    m_spdIcon->setVisible(false);
    for (const Place& place : m_places)
        place.cancelBtn->setVisible(false);
    m_fullGold = 99999;
    showJob();
    for (int number = placeCount; number >= std::max(capacity(), 1); --number)
    {
        Place& place = m_places[number - 1];
        place.isOpen = false;
        place.cancelBtn->setVisible(false);
        place.content->removeAllChildren();
        place.content->addChild(CCLoadSprite::createSprite("iron_lock.png"));
    }
    onEnterFrame(0);
    m_buyTouchNode->setVisible(false);

    touchesOnStage(this, 1, Swallow::no);
    tickOnStage(this, &ToolCreateView::onEnterFrame);
    observeOnStage(this, ToolController::makeToolEnd, &ToolCreateView::updateCrtRet);
    observeOnStage(this, ToolController::workshopPlaceAdded, &ToolCreateView::updateLockCell);
    observeOnStage(this, wantedForMaterial, &ToolCreateView::setViewByMate);
    observeOnStage(this, wantedForForge, &ToolCreateView::setViewByEquip);
    return true;
}

bool ToolCreateView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    MemberBindings bindings = bindMembers(this, target, name, node);
    for (int i = 0; i < slotCount; ++i)
        bindings.as(("m_tool" + std::to_string(i + 1) + "Node").c_str(), m_toolNodes[i]);
    for (int i = 0; i < placeCount; ++i)
    {
        const std::string number = std::to_string(i + 1);
        bindings.as(("m_waitNode" + number).c_str(), m_places[i].node)
            .as(("m_waitInNode" + number).c_str(), m_places[i].content)
            .as(("m_cancelBtn" + number).c_str(), m_places[i].cancelBtn);
    }
    return bindings.as("m_particleNode", m_particleNode)
        .as("m_touchNode", m_touchNode)
        .as("m_makeNode", m_makeNode)
        .as("m_make2Node", m_make2Node)
        .as("m_curIconNode", m_curIconNode)
        .as("m_lastTime", m_lastTime)
        .as("m_spdIcon", m_spdIcon)
        .as("m_tipNode", m_tipNode)
        .as("m_tipBg", m_tipBg)
        .as("m_tipName", m_tipName)
        .as("m_tipTime", m_tipTime)
        .as("m_flyNode", m_flyNode)
        .as("m_buyTouchNode", m_buyTouchNode)
        .as("m_buyBg", m_buyBg)
        .as("m_buySprNode", m_buySprNode)
        .as("m_price", m_price)
        .as("m_buyBtn", m_buyBtn)
        .as("m_queueNode", m_queueNode)
        .as("m_boxBtn", m_boxBtn);
}

ControlHandler ToolCreateView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onBuyBtnClick", &ToolCreateView::onBuyBtnClick)
        .does("onBoxBtnClick", &ToolCreateView::onBoxBtnClick)
        .does("onCancelBtn1Click", &ToolCreateView::onCancelBtnClick<1>)
        .does("onCancelBtn2Click", &ToolCreateView::onCancelBtnClick<2>)
        .does("onCancelBtn3Click", &ToolCreateView::onCancelBtnClick<3>)
        .does("onCancelBtn4Click", &ToolCreateView::onCancelBtnClick<4>)
        .does("onCancelBtn5Click", &ToolCreateView::onCancelBtnClick<5>);
}

void ToolCreateView::onEnter()
{
    ArcPopupBaseView::onEnter();
    if (AnimationManager* animation = getAnimationManager())
        animation->runAnimationsForSequenceNamed("FadeIn");
}

void ToolCreateView::onExit()
{
    m_waitInterface.remove();
    GlobalData::shared()->externalPageOpen = false;
    if (UIComponent* hud = UIComponent::getInstance())
        hud->showEquipOrBagBtn(0);
    ArcPopupBaseView::onExit();
    // Later: the popups are being closed just now.
    if (m_buyItemId != 0)
        CCThreadManager::getInstance()->runInMainThread(this, &ToolCreateView::returnToOpener);
}

// The job, and those that wait

int ToolCreateView::capacity() const
{
    return GlobalData::shared()->playerInfo.materialBackup;
}

void ToolCreateView::showJob()
{
    m_qid = queues()->getMinTimeQidByType(QueueInfo::materials);
    const QueueInfo* queue = QueueController::getQueue(m_qid);
    if (m_qid == QueueController::noQueue || !queue)
    {
        clearJob();
        return;
    }
    m_makingItemId = QueueController::getItemId(queue->key);
    Sprite* picture = createPicture(m_makingItemId);
    replaceContent(m_curIconNode, picture);
    picture->runAction(
        RepeatForever::create(Sequence::create(FadeTo::create(0.5f, 120), FadeTo::create(0.5f, 255))));
    const ToolInfo& material = ToolController::getInstance()->getToolInfoById(m_makingItemId);
    m_makeTime = std::max(material.make[1], 1);
    m_fullGold = material.make[2];
    updateWaitCells(queue->allId);
}

void ToolCreateView::clearJob()
{
    m_qid = QueueController::noQueue;
    m_spdIcon->setVisible(false);
    m_lastTime->setString("");
    m_curIconNode->removeAllChildren();
}

/** The first id is that of the job in the making. */
void ToolCreateView::updateWaitCells(const std::string& allId)
{
    if (allId.empty())
        return;
    const std::vector<std::string> jobs = jobsOf(allId);
    for (int number = 1; number <= placeCount; ++number)
    {
        const Place& place = m_places[number - 1];
        if (number < static_cast<int>(jobs.size()))
        {
            replaceContent(place.content, createPicture(atoi(jobs[number].c_str())));
            place.cancelBtn->setVisible(true);
        }
        else if (number < capacity())
        {
            place.content->removeAllChildren();
            place.cancelBtn->setVisible(false);
        }
    }
}

void ToolCreateView::updateCrtRet(RefObject* /*object*/)
{
    m_waitInterface.remove();
    showJob();
    onEnterFrame(0);
}

void ToolCreateView::onEnterFrame(float /*seconds*/)
{
    QueueInfo* queue = m_qid == QueueController::noQueue ? nullptr : QueueController::getQueue(m_qid);
    if (!queue)
        return;
    const int now = GlobalData::shared()->getWorldTime();
    if (queue->startTime == 0)
        queue->startTime = now;
    m_totalTime = std::max(static_cast<int>(queue->updateTime - queue->startTime), 1);
    m_leftTime = std::max(static_cast<int>(queue->updateTime - now), 0);
    if (m_leftTime == 0)
    {
        const int finished = m_qid;
        clearJob();
        queues()->autoHavestMateTool(finished, m_buildKey);
        return;
    }
    m_spdIcon->setVisible(true);
    m_lastTime->setString(CC_SECTOA(m_leftTime));
    m_spdGold =
        std::max(static_cast<int>(m_fullGold * (static_cast<double>(m_leftTime) / m_makeTime) + 0.5), 1);
}

// Drag and drop

bool ToolCreateView::isOverQueue(Touch* touch) const
{
    return isTouchInside(m_queueNode, touch) || isTouchInside(m_make2Node, touch);
}

bool ToolCreateView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    for (int slot = 0; slot < slotCount; ++slot)
        if (isTouchInside(m_toolNodes[slot], touch))
        {
            refreshFlyNode(slot);
            break;
        }
    return true;
}

void ToolCreateView::refreshFlyNode(int slot)
{
    static constexpr Point tips[slotCount] = {{-30, 365},  {-126, 308}, {-170, 205}, {-170, 93},
                                              {-124, -12}, {-26, -73},  {30, 365},   {126, 308},
                                              {170, 205},  {170, 93},   {124, -12},  {26, -73}};
    if (slot >= static_cast<int>(m_mateIds.size()))
        return;
    const int itemId = m_mateIds[slot];
    const std::string id = std::to_string(itemId);
    m_dragIndex = slot;
    m_dragIcon = CCCommonUtils::getIcon(id);
    m_flyNode->removeAllChildren();
    m_flyNode->setVisible(true);
    m_flyNode->addChild(CCCommonUtils::setSpriteMaxSize(createPicture(itemId), 160, true));
    m_flyNode->setPosition(m_toolNodes[slot]->getPosition());
    m_toolNodes[slot]->setVisible(false);

    m_tipNode->setPosition(tips[slot]);
    m_tipBg->setFlipX(slot >= slotCount / 2);
    m_tipName->setString(CCCommonUtils::getNameById(id));
    m_tipTime->setString(CC_SECTOA(ToolController::getInstance()->getToolInfoById(itemId).make[1]));
    m_tipNode->setVisible(true);
}

void ToolCreateView::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    m_flyNode->setPosition(m_flyNode->getParent()->convertTouchToNodeSpace(touch));
    if (m_flyNode->isVisible())
        onShowWillMate(isOverQueue(touch));
}

/** A gray copy shows where the material would go. */
void ToolCreateView::onShowWillMate(bool over)
{
    const auto preview = [this](Node* holder)
    { replaceContent(holder, CCCommonUtils::createGraySprite(m_dragIcon)); };
    if (m_qid == QueueController::noQueue)
    {
        const bool isEmpty = m_curIconNode->getChildrenCount() == 0;
        if (over && !m_dragIcon.empty())
        {
            if (isEmpty)
                post("msg_play_build_shadow", BoxedText::create(std::to_string(m_buildKey)));
            preview(m_curIconNode);
            return;
        }
        if (!isEmpty)
            post("msg_stop_build_shadow", BoxedText::create(std::to_string(m_buildKey)));
        m_curIconNode->removeAllChildren();
        return;
    }
    const auto* place =
        std::ranges::find_if(m_places, [](const Place& each) { return !each.cancelBtn->isVisible(); });
    if (m_dragIcon.empty() || place == std::end(m_places) || !place->isOpen)
        return;
    if (over)
        preview(place->content);
    else
        place->content->removeAllChildren();
}

void ToolCreateView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    m_dragIcon.clear();
    m_tipNode->setVisible(false);
    post("msg_stop_build_shadow", BoxedText::create(std::to_string(m_buildKey)));
    if (!m_flyNode->isVisible())
    {
        tapped(touch);
        return;
    }
    if (isOverQueue(touch))
        onOKCreateMate();
    m_flyNode->setVisible(false);
    if (m_dragIndex >= 0 && m_dragIndex < slotCount)
        m_toolNodes[m_dragIndex]->setVisible(true);
}

void ToolCreateView::onOKCreateMate()
{
    const int itemId = m_mateIds[m_dragIndex];
    if (m_qid == QueueController::noQueue)
    {
        m_waitInterface.showOn(m_touchNode);
        ToolController::getInstance()->startMakeTool(itemId);
        return;
    }
    const QueueInfo* queue = QueueController::getQueue(queues()->getMinTimeQidByType(QueueInfo::materials));
    if (!queue || queue->allId.empty())
        return;
    if (static_cast<int>(jobsOf(queue->allId).size()) < capacity())
        ToolController::getInstance()->startMakeTool(itemId);
    else
        CCCommonUtils::flyHint("", "", localText("111401"), 3);
}

void ToolCreateView::tapped(Touch* touch)
{
    const bool isOnJob = isTouchInside(m_makeNode, touch);
    if (isOnJob || isTouchInside(m_touchNode, touch))
    {
        if (isOnJob && m_qid != QueueController::noQueue)
            askToFinish();
        return;
    }
    if (isTouchInside(m_boxBtn, touch) || isTouchInside(m_buyTouchNode, touch))
        return;
    for (const Place& place : m_places)
        if (isTouchInside(place.node, touch))
        {
            if (!place.isOpen)
                openCell();
            return;
        }
    playClose();
}

// The buttons

void ToolCreateView::askToFinish()
{
    YesNoDialog::showTime(localText("102283"), VoidCallback::create(this, &ToolCreateView::onCostGoldBack),
                          m_leftTime, localText("104903"), false, m_totalTime, m_fullGold);
}

void ToolCreateView::onCostGoldBack()
{
    constexpr int forMaterials = 5;
    if (m_qid == QueueController::noQueue)
        return;
    if (m_spdGold > 0 && m_spdGold > GlobalData::shared()->playerInfo.gold)
        YesNoDialog::gotoPayTips();
    else
        queues()->startCCDQueue(m_qid, "", false, m_spdGold, "", forMaterials);
}

template <int place>
void ToolCreateView::onCancelBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    ToolController::getInstance()->cancelMakeTool(place);
}

void ToolCreateView::onBoxBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    playClose();
    PopupViewController::getInstance()->addPopupInView(EquipmentBagView::create(true), true, false, true);
}

void ToolCreateView::playClose()
{
    AnimationManager* animation = getAnimationManager();
    if (!animation)
        return;
    animation->setAnimationCompletedCallback(this, &ToolCreateView::AnimationClose);
    animation->runAnimationsForSequenceNamed("FadeOut");
}

void ToolCreateView::AnimationClose()
{
    if (AnimationManager* animation = getAnimationManager())
        animation->setAnimationCompletedCallback(nullptr, {});
    CCThreadManager::getInstance()->runInMainThread(this, &ToolCreateView::closeView);
}
