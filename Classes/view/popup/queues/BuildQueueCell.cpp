/*
 * Polls one build queue every frame and shows it as locked, idle or busy. onEnterFrame compares
 * the queue's rental and job times with the world time and hands over to showIdle or showBusy;
 * showBusy calls showFree when the free phase of a job begins or ends. m_state and m_isFree hold
 * what is on display, so that timelines and pictures change on a transition and not on every
 * frame. Taps read these fields and m_timeLeft as the last frame left them, and choose between a
 * rental, the building under work, a quest and a hint.
 */
#include "view/popup/queues/BuildQueueCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/FBUtilies.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/FreeBuffController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QuestController.h"
#include "controller/QueueController.h"
#include "controller/SceneController.h"
#include "controller/SoundController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/ProgressTimer.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/OnStage.h"

static constexpr int firstQueue = 1101;

BuildQueueCell* BuildQueueCell::create(int qid)
{
    return createWith<BuildQueueCell>(&BuildQueueCell::initBuildQueueCell, qid);
}

bool BuildQueueCell::initBuildQueueCell(int qid)
{
    m_qid = qid;
    CCBLoadFile("BuildQueueCell", this, this);
    m_handLabel->setString(localText("102285"));
    m_infoNode->setVisible(false);
    m_info2Node->setVisible(false);
    m_hand2Label->setString(localText("102298"));
    addHammer();
    m_progress = ProgressTimer::create(CCLoadSprite::createSprite("icon_jindutiao.png"));
    m_proNode->addChild(m_progress);
    m_progress->setVisible(false);
    playTimeline("Lock");
    // The first frame runs at once but needs m_progress and the layout's nodes, hence its place
    // after them. m_state is still unknown, so whichever state comes out counts as a transition.
    onEnterFrame(0);
    schedule(&BuildQueueCell::onEnterFrame, 0);
    touchesOnStage(this, 1, Swallow::yes);
    return true;
}

void BuildQueueCell::addHammer()
{
    m_hammerNode->removeAllChildren();
    m_hammerNode->addChild(CCLoadSprite::createSprite(m_qid == firstQueue ? "hammer1.png" : "hammer2.png"));
}

void BuildQueueCell::setQid(int qid)
{
    if (qid <= 0 || qid == QueueController::noQueue)
        return;
    m_qid = qid;
    m_iconNode->removeAllChildren();
    const QueueInfo* queue = QueueController::getQueue(qid);
    // The node stays empty while the queue has no key, which showBusy takes as the sign to try
    // again.
    if (!queue || queue->key.empty())
        return;
    // Without its last three digits the key gives the row of the building: a key of 400012003,
    // say, leads to row 400012.
    std::string picture = rowOf(wholeOf(queue->key) / 1000)->getText("pic");
    if (const int style = GlobalData::shared()->buildingPicStyle; style != 0)
        picture += '_' + std::to_string(style);
    constexpr int size = 80;
    m_iconNode->addChild(CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(picture + ".png"), size));
}

// Bindings

bool BuildQueueCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_iconNode, m_proNode, m_infoNode, m_touchNode, m_hammerNode, m_freeLabel, m_timeLabel,
                 m_handLabel, m_handBG1, m_handBG2, m_handBG3, m_info2Node, m_hand2Label, m_hand3Label,
                 m_hand2BG1, m_hand2BG3);
}

// On and off the stage

void BuildQueueCell::onExit()
{
    m_iconNode->removeAllChildren();
    // Back on the stage a busy cell needs its picture again.
    if (m_state == busy)
        m_state = unknown;
    CCAniNode::onExit();
}

// Data

void BuildQueueCell::onEnterFrame(float)
{
    static const QueueInfo noJob;
    const QueueInfo* found = QueueController::getQueue(m_qid);
    const QueueInfo& queue = found ? *found : noJob;
    const int now = worldTime();
    // An endTime of 0 means that no rental can run out. This test comes before the one for a job,
    // so a rental that is over locks the cell even if a job has time left. The first locked frame
    // plays the timeline; the caption follows from the next frame on.
    if (queue.endTime != 0 && queue.endTime <= now)
    {
        if (m_state != locked)
        {
            m_state = locked;
            playTimeline("Lock");
        }
        else
            m_timeLabel->setString(localText("102148"));
        return;
    }
    const int rentLeft = queue.endTime > 0 ? static_cast<int>(queue.endTime - now) : 0;
    // With updateTime 1000 and a world time of 940, 60 seconds are left and the cell is busy; at
    // 1000 it turns idle.
    m_timeLeft = static_cast<int>(queue.updateTime - now);
    if (m_timeLeft > 0)
        showBusy(queue);
    else if (m_state != idle)
        showIdle(rentLeft);
    else
    {
        // An idle cell doesn't rewrite the rental label on every frame, just when exactly a day,
        // an hour or ten minutes remain.
        if (rentLeft == 86400 || rentLeft == 3600 || rentLeft == 600)
            m_hand3Label->setString(CC_SECTOA(rentLeft));
        m_timeLabel->setString(localText("7100332"));
    }
}

void BuildQueueCell::showIdle(int rentLeft)
{
    // Must come before m_state changes: a cell that was locked has a rental again, and its label
    // needs the new time.
    if (m_state == locked)
        m_hand3Label->setString(CC_SECTOA(rentLeft));
    m_state = idle;
    m_isFree = false;
    m_infoNode->setVisible(false);
    for (Node* node : partsOf(m_handBG1, m_handBG2, m_handBG3, m_handLabel))
        node->stopAllActions();
    m_progress->setPercentage(0);
    m_freeLabel->setString("");
    addHammer();
    setProgressPicture("icon_jindutiao.png");
    playTimeline("Untitled");
}

void BuildQueueCell::showBusy(const QueueInfo& queue)
{
    // After onExit the state is unknown while m_isFree may still be true. The timeline has to
    // follow m_isFree here, as showFree doesn't run for an unchanged value.
    if (m_state != busy)
    {
        m_state = busy;
        setQid(m_qid);
        playTimeline(m_isFree ? "Free" : "Uping");
    }
    else if (m_iconNode->getChildren().empty() && !queue.key.empty()) // on what he works came later
        setQid(m_qid);
    m_timeLabel->setString(CC_SECTOA(m_timeLeft));
    const long length = static_cast<long>(queue.updateTime - queue.startTime);
    // A job of 200 seconds with 50 left gives 100 - 50 * 100 / 200 = 75 percent. A length of zero
    // or less can't be divided by and shows a full bar.
    m_progress->setPercentage(length > 0 ? static_cast<float>(100 - m_timeLeft * 100L / length) : 100);
    const bool isFree = m_timeLeft <= GlobalData::shared()->freeSpeedUpTime &&
                        FreeBuffController::getInstance()->getShowFreeBuff();
    if (isFree != m_isFree)
        showFree(isFree);
}

void BuildQueueCell::showFree(bool isFree)
{
    m_isFree = isFree;
    if (!isFree)
    {
        for (Node* node : partsOf(m_handBG1, m_handBG2, m_handBG3))
            node->stopAllActions();
        m_freeLabel->setString("");
        addHammer();
        playTimeline("Uping");
        return;
    }
    constexpr float widest = 100;
    m_hammerNode->removeAllChildren();
    m_freeLabel->setString(localText("103672"));
    if (m_freeLabel->getContentSize().width > widest)
        m_freeLabel->setFontSize(18);
    playTimeline("Free");
    setProgressPicture("icon_jindutiao1.png");
}

void BuildQueueCell::setProgressPicture(const char* frame)
{
    m_progress->setSprite(CCLoadSprite::createSprite(frame));
}

// Handlers

bool BuildQueueCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    constexpr int faint = 5;
    if (!getParent() || !getParent()->isVisible())
        return false;
    // The bubble takes a touch while its node is visible and it hasn't faded to an opacity of 5 or
    // less. An open popup blocks the whole cell.
    const bool isOnBubble = m_handBG1 && m_infoNode->isVisible() && m_handBG1->getOpacity() > faint &&
                            isTouchInside(m_handBG1, touch);
    if ((!isOnBubble && !isTouchInside(m_touchNode, touch)) ||
        PopupViewController::getInstance()->getCurrViewCount() > 0)
        return false;
    runTouchScale();
    return true;
}

void BuildQueueCell::ccTouchEnded(Touch* /*touch*/, TouchEvent* /*event*/)
{
    SoundController::sharedSound()->playEffects("city_building");
    // A locked cell offers the rental and is done, so m_timeLeft, which isn't updated while
    // locked, goes unread.
    if (m_state == locked)
    {
        const auto* city = FunBuildController::getInstance();
        YesNoDialog::showButtonAndGold(localText("102296"),
                                       VoidCallback::create(this, &BuildQueueCell::onYesOpen),
                                       localText("102174"), city->m_rentGold, "")
            ->about(
                [qid = m_qid] // an earlier hire whose answer was lost may show only now
                {
                    const QueueInfo* builder = QueueController::getQueue(qid);
                    return builder && builder->endTime != 0 && builder->endTime <= worldTime();
                });
        return;
    }
    const QueueInfo* queue = QueueController::getQueue(m_qid);
    const double rentLeft = queue ? queue->endTime - worldTime() : 0;
    if (m_state == idle && rentLeft > 0)
        m_hand3Label->setString(CC_SECTOA(static_cast<int>(rentLeft)));
    // m_timeLeft is from the last frame, but the queue is looked up anew and may be gone, so both
    // are tested.
    if (queue && m_timeLeft > 0)
    {
        goToWork(*queue);
        return;
    }
    QuestInfo* quest = QuestController::getInstance()->getRecommendQuest(false);
    if (!quest || !QuestController::getInstance()->goToQuestTarget(quest, false))
        flyHint();
}

void BuildQueueCell::goToWork(const QueueInfo& queue)
{
    const int buildKey = wholeOf(queue.key);
    if (ImperialScene* city = SceneController::getInstance()->getImperialScene())
        city->onMoveToBuildAndOpen(buildKey, 4, 0.25f, true, false);
    // Follows the state on display instead of working it out again. Without an imperial scene the
    // view doesn't move, but this still runs.
    if (m_isFree)
        FunBuildController::getInstance()->costCD(buildKey, "", 0, 0);
}

void BuildQueueCell::onYesOpen()
{
    auto* city = FunBuildController::getInstance();
    QueueController::getInstance()->rentQueue(m_qid, city->m_rentTime, true);
    FBUtilies::appEventHireWorker(city->getMainCityLv(), player().level);
}

void BuildQueueCell::flyHint()
{
    constexpr float pause = 1.6f;
    if (m_isHinting)
        return;
    hint("102295");
    // Until endFlyHint clears this 1.6 seconds later, further taps show no second hint.
    m_isHinting = true;
    scheduleOnce(&BuildQueueCell::endFlyHint, pause);
}

void BuildQueueCell::endFlyHint(float)
{
    m_isHinting = false;
}

void BuildQueueCell::runTouchScale()
{
    // Both scales are absolute, so the cell ends at 1 even if another tap starts the sequence
    // before the first is over.
    runAction(Sequence::create(ScaleTo::create(0.1f, 1.13f), ScaleTo::create(0.15f, 1)));
}
