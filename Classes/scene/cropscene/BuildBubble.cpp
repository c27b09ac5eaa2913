/*
 * Shared part of the bubble over a building: it loads the layout, writes the time left and the
 * bars, and shows, wiggles or presses the four buttons. What a press does is left to subclasses,
 * whose click handlers are reached both from the layout's buttons and from ClickState. loadLayout
 * has to run before the rest, since it binds the nodes they use. Whether a button's node is
 * visible is the state they share: taps, the tutorial and the free offer all go by it.
 */
#include "scene/cropscene/BuildBubble.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "view/shapes/Particles.h"

#include <algorithm>

namespace
{
/** In these steps the tutorial has something else to press. */
bool hidesFreeFinish(const std::string& step)
{
    for (const char* hiding :
         {"3071400", "3072300", "3072800", "3074800", "3071300", "3072200", "3072700", "3074700"})
    {
        if (step == hiding)
            return true;
    }
    return false;
}
} // namespace

void BuildBubble::loadLayout()
{
    CCBLoadFile("BuildStateView", this, this);
    m_freeLabel->setString(localText("103672"));
    CCCommonUtils::setNodeShow(false, 4, m_freeNode.getObject(), m_recNode.getObject(),
                               m_helpNode.getObject(), m_getNode.getObject());
    for (Button* button :
         {m_freeBtn.getObject(), m_helpBtn.getObject(), m_recBtn.getObject(), m_getBtn.getObject()})
    {
        if (button)
            button->setTouchPriority(touchPriority);
    }
}

bool BuildBubble::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_upNode, m_bar, m_bar2, m_timeLabel, m_msgNode, m_msgLabel, m_iconNode, m_freeNode,
                 m_freeBtn, m_freeLabel, m_freeTouchNode, m_helpNode, m_helpBtn, m_helpIconNode, m_recNode,
                 m_recBtn, m_recIcon, m_getNode, m_getBtn, m_getIconNode);
}

ControlHandler BuildBubble::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onFreeBtnClick", &BuildBubble::onFreeBtnClick)
        .does("onRecBtnClick", &BuildBubble::onRecBtnClick)
        .does("onHelpBtnClick", &BuildBubble::onHelpBtnClick)
        .does("onGetBtnClick", &BuildBubble::onGetBtnClick);
}

/** Null when it is gone. */
QueueInfo* BuildBubble::queue() const
{
    auto& queues = GlobalData::shared()->queueMap;
    const auto found = queues.find(m_qid);
    // The pointer leads into the map itself, so what is changed through it stays in the map. It
    // must not be kept once the entry may have been erased.
    return m_qid == noQueue || found == queues.end() ? nullptr : &found->second;
}

void BuildBubble::showTimeLeft(QueueInfo& job)
{
    const int now = worldTime();
    // A job without a start is taken to begin now. The time is written into the job, so that later
    // calls measure from the same moment.
    if (job.startTime == 0)
        job.startTime = now;
    const bool hasEnd = job.updateTime > 0;
    // At least 1, because it divides below. With start 100, end 300 and now 250 the sum is 200 and
    // 50 are left, so the share is 0.25 and the bars are scaled to 0.75. Without an end the share
    // is 0 and the bars are full.
    m_sumTime = hasEnd ? std::max(1, static_cast<int>(job.updateTime - job.startTime)) : 1;
    m_leftTime = hasEnd ? std::max(0, static_cast<int>(job.updateTime - now)) : 0;
    m_timeLabel->setString(CC_SECTOA(m_leftTime));
    // Capped at 1: a clock behind the start would leave more than the whole and turn the scale
    // negative.
    const float share = std::min(1.f, static_cast<float>(m_leftTime) / static_cast<float>(m_sumTime));
    m_bar->setScaleX(1 - share);
    m_bar2->setScaleX(1 - share);
}

void BuildBubble::offerFreeFinish(bool isFree)
{
    isFree = isFree && !hidesFreeFinish(GuideController::share()->getCurrentId());
    m_bar->setVisible(!isFree);
    if (!isFree)
        m_freeNode->setVisible(false);
    else if (!m_freeNode->isVisible())
    {
        // Reached only while the node is still hidden, so repeated calls do not restart the
        // particles and the wiggle.
        m_freeTouchNode->removeAllChildren();
        addParticles(m_freeTouchNode, "QueueGlow_", 2, Point(66, 66));
        m_freeNode->setVisible(true);
        m_helpNode->setVisible(false);
        onPlayCanRec(finish);
    }
}

void BuildBubble::setIcon(Node* holder, const std::string& frame)
{
    if (!holder)
        return;
    holder->removeAllChildren();
    holder->addChild(CCLoadSprite::createSprite(frame));
}

void BuildBubble::onPlayCanRec(int offer)
{
    Node* const buttons[] = {m_freeNode, m_recNode, m_helpNode, m_getNode};
    for (Node* button : partsOf(buttons))
    {
        button->stopAllActions();
        // A wiggle stopped halfway leaves the node askew.
        button->setRotation(0);
    }
    // An Offer is one more than its index here, so receive, 2, picks m_recNode. Numbers outside 1
    // to 4, such as nothing, leave all four at rest.
    Node* chosen = offer >= finish && offer <= collect ? buttons[offer - 1] : nullptr;
    // The turns add up to 15 - 30 + 22 - 14 + 7 = 0, so each round begins upright.
    if (chosen)
        chosen->runAction(RepeatForever::create(Sequence::create(
            RotateBy::create(0.1f, 15), RotateBy::create(0.1f, -30), RotateBy::create(0.1f, 22),
            RotateBy::create(0.1f, -14), RotateBy::create(0.1f, 7), DelayTime::create(5))));
}

bool BuildBubble::isCanClick()
{
    return isFreeNodeDisplay() || isRecNodeDisplay() || isHlpNodeDisplay() || isGetNodeDisplay();
}

/** What waits to be received has to be pressed itself. */
void BuildBubble::ClickState()
{
    // Several buttons may show at once, so the order decides. A visible receive button ends the
    // chain without a press and thereby also holds back help and collect, although isCanClick
    // answers true.
    if (isFreeNodeDisplay())
        onFreeBtnClick(nullptr, 0);
    else if (isRecNodeDisplay())
        return;
    else if (isHlpNodeDisplay())
        onHelpBtnClick(nullptr, 0);
    else if (isGetNodeDisplay())
        onGetBtnClick(nullptr, 0);
}

Node* BuildBubble::getGuideNode(const std::string& name)
{
    if (name == "cd" && isFreeNodeDisplay())
        return m_freeBtn;
    if (name == "troop" && isRecNodeDisplay())
        return m_recBtn;
    if (name == "collect" && isGetNodeDisplay())
        return m_getBtn;
    return nullptr;
}
