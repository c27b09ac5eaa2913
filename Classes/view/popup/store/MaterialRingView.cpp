/*
 * Runs a popup in which a material is dragged from a ring of slots into the middle to be made
 * there. load fills the slots and hooks up touches, a tick and two notifications. From then on
 * showJob copies the running queue into the fields, onEnterFrame counts it down, and the touch
 * handlers start a job, offer to end one for gold, or close the popup. m_qid ties these together:
 * it equals noQueue while nothing is made, and hasJob decides from it what a drop or a tap means.
 */
#include "view/popup/store/MaterialRingView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CCThreadManager.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/LogInData.h"
#include "Net/command/QueueCommands.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "controller/ToolController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/Sprite.h"
#include "model/QueueInfo.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/OnStage.h"

#include <algorithm>

static QueueController* queues()
{
    return QueueController::getInstance();
}

MaterialRingView::MaterialRingView() = default;
MaterialRingView::~MaterialRingView() = default;

// The layout has to be loaded first, because the nodes used afterwards are bound while it loads.
void MaterialRingView::load(const char* layout)
{
    m_buildKey = FunBuildController::getInstance()->getMaxLvBuildByType(FunBuildController::workshop);
    const Size window = getContentSize();
    loadLayout(this, layout, window);
    m_flyNode->setVisible(false);
    const int extraHeight = static_cast<int>(getExtendHeight());
    // A quarter of the extra height, at most 70: an extra 200 moves the part down by 50, and from
    // 280 on it moves by 70.
    if (Node* lower = getLowerPart())
        lower->moveBy(0, -static_cast<float>(std::min(70, extraHeight / 4)));

    m_mateIds = ToolController::getInstance()->m_makeTools;
    for (size_t i = 0; i < std::min<size_t>(m_mateIds.size(), slotCount); ++i)
    {
        Sprite* picture = CCCommonUtils::setSpriteMaxSize(createPicture(m_mateIds[i]), 90);
        picture->setPosition(58, 58);
        m_toolNodes[i]->addChild(picture);
    }
    m_tipNode->setVisible(false);
    m_spdIcon->setVisible(false);

    touchesOnStage(this, 1, Swallow::no);
    tickOnStage(this, &MaterialRingView::onEnterFrame);
    observeOnStage(this, ToolController::makeToolEnd, &MaterialRingView::updateCrtRet);
    observeOnStage(this, LogInData::renewed, &MaterialRingView::onDataRenewed);
}

bool MaterialRingView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .asFamily("m_tool1Node", m_toolNodes)
        .MEMBERS(m_particleNode, m_touchNode, m_makeNode, m_make2Node, m_curIconNode, m_lastTime, m_spdIcon,
                 m_tipNode, m_tipBg, m_tipName, m_tipTime, m_flyNode);
}

void MaterialRingView::onEnter()
{
    ArcPopupBaseView::onEnter();
    // A drag cut short by leaving the stage would otherwise leave its slot hidden. On the first
    // entry m_dragIndex is -1 and only the flying copy is hidden.
    putBack();
    playTimeline("FadeIn");
}

void MaterialRingView::onExit()
{
    m_waitInterface.remove();
    if (UIComponent* hud = UIComponent::getInstance())
        hud->showEquipOrBagBtn(0);
    ArcPopupBaseView::onExit();
}

Sprite* MaterialRingView::createPicture(int itemId)
{
    return CCLoadSprite::createSprite(CCCommonUtils::getIcon(std::to_string(itemId)), true,
                                      CCLoadSpriteType::goods);
}

void MaterialRingView::replaceContent(Node* holder, Sprite* picture)
{
    constexpr int jobPictureSize = 120;
    holder->removeAllChildren();
    if (picture)
        holder->addChild(CCCommonUtils::setSpriteMaxSize(picture, jobPictureSize));
}

// The job

bool MaterialRingView::hasJob() const
{
    return m_qid != QueueController::noQueue;
}

// Picks the queue by getMinTimeQidByType and takes over what the countdown needs. It has to run
// again when the queues change, as m_qid, m_makeTime and m_fullGold are copies. m_makeTime is at
// least 1 because onEnterFrame divides by it.
void MaterialRingView::showJob()
{
    m_qid = queues()->getMinTimeQidByType(QueueInfo::materials);
    const QueueInfo* queue = QueueController::getQueue(m_qid);
    if (m_qid == QueueController::noQueue || !queue)
    {
        clearJob();
        return;
    }
    const int itemId = QueueController::getItemId(queue->key);
    Sprite* picture = createPicture(itemId);
    replaceContent(m_curIconNode, picture);
    picture->runAction(
        RepeatForever::create(Sequence::create(FadeTo::create(0.5f, 120), FadeTo::create(0.5f, 255))));
    const ToolInfo& material = toolOf(itemId);
    m_makeTime = std::max(material.make[1], 1);
    m_fullGold = material.make[2];
    showWaiting(*queue);
}

void MaterialRingView::clearJob()
{
    m_qid = QueueController::noQueue;
    m_spdIcon->setVisible(false);
    m_lastTime->setString("");
    m_curIconNode->removeAllChildren();
}

// Ends the wait for a started order. The tick is called by hand so that time and price are right
// at once and not only after the next tick.
void MaterialRingView::updateCrtRet(RefObject* /*object*/)
{
    m_waitInterface.remove();
    showJob();
    onEnterFrame(0);
}

/** An order may have been carried out though its answer was lost. */
void MaterialRingView::onDataRenewed(RefObject* /*object*/)
{
    showJob();
    onEnterFrame(0);
}

void MaterialRingView::onEnterFrame(float /*seconds*/)
{
    QueueInfo* queue = m_qid == QueueController::noQueue ? nullptr : QueueController::getQueue(m_qid);
    if (!queue)
        return;
    const int now = worldTime();
    if (queue->startTime == 0)
        queue->startTime = now;
    m_totalTime = std::max(static_cast<int>(queue->updateTime - queue->startTime), 1);
    m_leftTime = std::max(static_cast<int>(queue->updateTime - now), 0);
    if (m_leftTime == 0)
    {
        // clearJob resets m_qid, so the number is kept for the harvest. Clearing first also makes
        // the next tick return early instead of harvesting the same job twice.
        const int finished = m_qid;
        clearJob();
        queues()->autoHavestMateTool(finished, m_buildKey);
        return;
    }
    m_spdIcon->setVisible(true);
    m_lastTime->setString(CC_SECTOA(m_leftTime));
    // The share of the full price that matches the time left, rounded, but at least 1: with 100
    // gold for 3600 seconds, 900 left cost 25 and 10 left cost 1.
    m_spdGold =
        std::max(static_cast<int>(m_fullGold * (static_cast<double>(m_leftTime) / m_makeTime) + 0.5), 1);
}

// Drag and drop

bool MaterialRingView::isOverQueue(Touch* touch) const
{
    return isTouchInside(m_makeNode, touch) || isTouchInside(m_make2Node, touch);
}

// Accepts the touch even when it hits no slot, since ccTouchEnded also handles plain taps. An
// empty slot counts as such a tap, because refreshFlyNode then leaves the flying copy hidden.
bool MaterialRingView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    if (m_flyNode->isVisible()) // another finger holds one
        return false;
    for (int slot = 0; slot < slotCount; ++slot)
        if (isTouchInside(m_toolNodes[slot], touch))
        {
            refreshFlyNode(slot);
            break;
        }
    return true;
}

void MaterialRingView::refreshFlyNode(int slot)
{
    // The first six positions lie left of the middle and the last six repeat them with x mirrored:
    // slot 1 has -126, slot 7 has 126. The background is flipped from slot 6 on to match.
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
    m_tipTime->setString(CC_SECTOA(toolOf(itemId).make[1]));
    m_tipNode->setVisible(true);
}

void MaterialRingView::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    m_flyNode->setPosition(m_flyNode->getParent()->convertTouchToNodeSpace(touch));
    if (!m_flyNode->isVisible())
        return;
    if (hasJob())
        previewBehindJob(isOverQueue(touch));
    else
        onShowWillMate(isOverQueue(touch));
}

/** A gray copy shows where the material would go. */
void MaterialRingView::onShowWillMate(bool over)
{
    // Without a job the middle holds only the preview, so its child count tells whether the
    // preview was already on. The shadow messages are thus sent on entering and on leaving, not on
    // each move.
    const bool isEmpty = m_curIconNode->getChildrenCount() == 0;
    if (over && !m_dragIcon.empty())
    {
        if (isEmpty)
            post("msg_play_build_shadow", std::to_string(m_buildKey));
        replaceContent(m_curIconNode.operator->(), CCCommonUtils::createGraySprite(m_dragIcon));
        return;
    }
    if (!isEmpty)
        post("msg_stop_build_shadow", std::to_string(m_buildKey));
    m_curIconNode->removeAllChildren();
}

// A visible flying copy makes this a drop, otherwise it is a tap. m_dragIndex keeps its slot until
// the next drag, so both the order and putBack can use it.
void MaterialRingView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    m_dragIcon.clear();
    m_tipNode->setVisible(false);
    post("msg_stop_build_shadow", std::to_string(m_buildKey));
    if (!m_flyNode->isVisible())
    {
        tapped(touch);
        return;
    }
    if (isOverQueue(touch))
        onOKCreateMate();
    putBack();
}

void MaterialRingView::ccTouchCancelled(Touch* /*touch*/, TouchEvent* /*event*/)
{
    m_dragIcon.clear();
    m_tipNode->setVisible(false);
    post("msg_stop_build_shadow", std::to_string(m_buildKey));
    putBack();
}

void MaterialRingView::putBack()
{
    m_flyNode->setVisible(false);
    if (m_dragIndex >= 0 && m_dragIndex < slotCount)
        m_toolNodes[m_dragIndex]->setVisible(true);
}

// Called only while the flying copy is shown, and refreshFlyNode shows it just for slots that have
// a material, so m_dragIndex is a valid index here.
void MaterialRingView::onOKCreateMate()
{
    const int itemId = m_mateIds[m_dragIndex];
    if (hasJob())
        return orderBehindJob(itemId);
    m_waitInterface.showOn(m_touchNode);
    ToolController::getInstance()->startMakeTool(itemId);
}

void MaterialRingView::orderBehindJob(int /*itemId*/)
{
    hint("111401");
}

// A tap in the middle asks to finish the job, or does nothing without one. Elsewhere inside
// m_touchNode nothing happens. Outside both, tappedBeside may claim the tap before the popup
// closes.
void MaterialRingView::tapped(Touch* touch)
{
    const bool isOnJob = isTouchInside(m_makeNode, touch);
    if (isOnJob && hasJob())
        askToFinish();
    else if (!isOnJob && !isTouchInside(m_touchNode, touch) && !tappedBeside(touch))
        playClose();
}

void MaterialRingView::askToFinish()
{
    const QueueInfo* job = QueueController::getQueue(m_qid);
    // A second payment would end the next job, which lies in the same queue.
    if (!job || QueueCCDCommand::delaysPayment(job->uuid))
        return;
    const CCSafeObject<MaterialRingView> ring = this;
    // The question can stay open while the queue moves on. The same queue number may by then hold
    // another job, so uuid, key and start time must all match the values copied here, and no
    // payment for it may be under way.
    const auto isStill = [ring, uuid = job->uuid, key = job->key, begin = job->startTime]
    {
        const QueueInfo* queue = ring->hasJob() ? QueueController::getQueue(ring->m_qid) : nullptr;
        return queue && queue->uuid == uuid && queue->key == key && queue->startTime == begin &&
               !QueueCCDCommand::isUnderWay(uuid);
    };
    if (YesNoDialog* question =
            YesNoDialog::showTime(localText("102283"), nullptr, m_leftTime, localText("104903"), false))
        question->about(isStill)->costs([ring] { return ring->m_spdGold; },
                                        [ring](int gold) { ring->finishFor(gold); });
}

void MaterialRingView::finishFor(int gold)
{
    constexpr int forMaterials = 5;
    if (hasGold(gold))
        queues()->startCCDQueue(m_qid, "", false, gold, "", forMaterials);
}

void MaterialRingView::playClose()
{
    playTimeline("FadeOut", &MaterialRingView::AnimationClose);
}

void MaterialRingView::AnimationClose()
{
    // The callback is taken off first so that no later timeline ends here again. The popup is then
    // closed through runInMainThread, not directly from inside the animation's own call.
    if (AnimationManager* animation = getAnimationManager())
        animation->setAnimationCompletedCallback(nullptr, {});
    CCThreadManager::getInstance()->runInMainThread(this, &MaterialRingView::closeView);
}
