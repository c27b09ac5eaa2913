/*
 * Shows one task as a cell that can be tapped, and a task's progress as a bar. A cell fills itself
 * in from the task when it is made and keeps no pointer to it afterwards. A tap goes out as a
 * notice with the cell's tag, so whoever adds the cell must set the tag to the task's place in its
 * list. The bar comes in two kinds that share createUI: one stands still at a count, the other is
 * moved once a second by scheduleTime until the march is over.
 */
#include "view/popup/world/WorldTaskCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/action/Easings.h"
#include "engine/action/IntervalActions.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/WolrdTaskItemInfo.h"
#include "view/shapes/OnStage.h"

#include <algorithm>
#include <cstdio>

/** White when the task's row has none. */
static Color3B colourOf(const WolrdTaskItemInfo* task)
{
    Color3B colour;
    const std::string text = CCCommonUtils::getPropById(task->taskId, "color");
    // A part that is missing or is no number ends the scan, and the channels not yet read keep
    // their default. A row with "255|128|0" gives an orange.
    std::sscanf(text.c_str(), "%hhu|%hhu|%hhu", &colour.r, &colour.g, &colour.b);
    return colour;
}

// A task

WorldTaskCell* WorldTaskCell::create(const WolrdTaskItemInfo* task)
{
    return createWith<WorldTaskCell>(&WorldTaskCell::init, task);
}

bool WorldTaskCell::init(const WolrdTaskItemInfo* task)
{
    const Node* root = CCBLoadFile("WorldQuestCell", this, this);
    // At a window width of 720 a cell gets 240, and its parts are centred on 120.
    const float width = Director::shared()->getWinSize().width / 3;
    setContentSize({width, root ? root->getContentSize().height : 0});
    setAnchorPoint({0, 1});
    m_title->setPositionX(width / 2);
    m_status->setPositionX(width / 2);
    m_container->setPositionX(width / 2);
    setData(task);
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

bool WorldTaskCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_container, m_title, m_status, m_statusSkin, m_picNode, m_selectedSkin);
}

void WorldTaskCell::setData(const WolrdTaskItemInfo* task)
{
    m_title->setString(localText(CCCommonUtils::getPropById(task->taskId, "name")));
    if (CCCommonUtils::isPad())
        m_title->setFontSize(m_title->getFontSize() - CCCommonUtils::adjustPadOffset(2));
    m_title->setColor(CCCommonUtils::getItemColor(task->level));
    showPicture(task);
    showStatus(task);
    if (SpriteFrame* frame =
            CCLoadSprite::getSF(CCCommonUtils::getPropById(task->taskId, "selected_icon") + ".png"))
        m_selectedSkin->setDisplayFrame(frame);
}

void WorldTaskCell::showPicture(const WolrdTaskItemInfo* task)
{
    constexpr int lastPlainLevel = 2;
    const Color3B colour = colourOf(task);
    // Emptied first, or a second call would stack a new picture and glow on the old ones.
    m_picNode->removeAllChildren();
    if (task->level > lastPlainLevel)
        if (const Node* glow = CCBLoadFile("shijierenwu_guang", m_picNode, nullptr))
            changeGlowEffColor(glow, colour);
    m_picture = CCLoadSprite::createSprite(task->icon);
    m_picture->setColor(colour);
    m_picNode->addChild(m_picture);
}

void WorldTaskCell::changeGlowEffColor(const Node* glow, const Color3B& colour)
{
    // Goes down through plain nodes until it meets a sprite; that sprite's own children are left
    // alone.
    for (Node* child : glow->getChildren())
    {
        if (auto* sprite = dynamic_cast<Sprite*>(child))
            sprite->setColor(colour);
        else
            changeGlowEffColor(child, colour);
    }
}

void WorldTaskCell::showStatus(const WolrdTaskItemInfo* task)
{
    const bool isRunning = task->state == WolrdTaskItemInfo::running;
    m_statusSkin->setVisible(isRunning || task->hasEnded());
    if (task->state == WolrdTaskItemInfo::offered)
        m_status->setString("");
    // An offer leaves here with its mark hidden and its label emptied.
    if (!isRunning && !task->hasEnded())
        return;
    m_status->setString(localText(isRunning ? "7000050" : "7000051"));
    if (SpriteFrame* frame =
            CCLoadSprite::getSF(isRunning ? "Common1003_zhuangtai_01.png" : "Common1003_zhuangtai_03.png"))
        m_statusSkin->setDisplayFrame(frame);
}

void WorldTaskCell::setSelectStatus(bool selected)
{
    m_selectedSkin->setVisible(selected);
}

bool WorldTaskCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // The picture takes the touch, not the whole cell. On false, ccTouchEnded does not follow.
    return isTouchInside(m_picture, touch);
}

void WorldTaskCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTap(touch, 10) || !isTouchInside(m_picture, touch))
        return;
    runSelectedAct();
    post(tapped, getTag());
}

void WorldTaskCell::runSelectedAct()
{
    // A second tap can come before the 0.3 seconds of the bounce are over, so the new one starts
    // from full size with the old one stopped.
    m_container->setScale(1);
    m_container->stopAllActions();
    m_container->runAction(Sequence::create(EaseBounceOut::create(ScaleTo::create(0.15f, 1.15f)),
                                            EaseExponentialIn::create(ScaleTo::create(0.15f, 1))));
}

// Its progress

WorldTaskProBar* WorldTaskProBar::createCommonBar(int reached, int needed)
{
    return createWith<WorldTaskProBar>(&WorldTaskProBar::initCommon, reached, needed);
}

WorldTaskProBar* WorldTaskProBar::createMarchBar(double finishTime, int total)
{
    return createWith<WorldTaskProBar>(&WorldTaskProBar::initMarch, finishTime, total);
}

bool WorldTaskProBar::initCommon(int reached, int needed)
{
    createUI();
    m_text->setString(CCCommonUtils::format("%d/%d", reached, needed));
    // Keeps the fill within its background and avoids a division by zero: 3 of 4 fills 0.75, while
    // 5 of 4 and 0 of 0 both fill it whole.
    const bool isFull = reached >= needed || needed == 0;
    m_fill->setScaleX(isFull ? 1 : static_cast<float>(reached) / static_cast<float>(needed));
    return true;
}

bool WorldTaskProBar::initMarch(double finishTime, int total)
{
    createUI();
    m_finishTime = finishTime;
    m_total = total;
    // Scheduled ahead of the direct call below, which shows the time without a second's delay. If
    // the march is already over, that call stops the timer, so the timer has to exist by then.
    schedule(&WorldTaskProBar::scheduleTime, 1);
    scheduleTime(0);
    return true;
}

void WorldTaskProBar::createUI()
{
    NineSprite* background = CCLoadSprite::createScale9Sprite("coom1001_huadong01.png");
    background->setAnchorPoint({0, 0.5f});
    addChild(background);
    setContentSize(background->getContentSize());

    m_fill = CCLoadSprite::createScale9Sprite("coom1001_huadong03.png");
    // Held at its left end, so that scaling makes it grow to the right.
    m_fill->setAnchorPoint({0, 0.5f});
    m_fill->setPositionX(2);
    addChild(m_fill);

    m_text = CCLabelQJTTF::create("", "Helvetica", 18);
    m_text->setAnchorPoint({0.5f, 0.5f});
    m_text->setPositionX(getContentSize().width / 2);
    addChild(m_text);
}

void WorldTaskProBar::scheduleTime(float /*seconds*/)
{
    // The clock runs in milliseconds, m_total in seconds. The fraction is cut off, so the bar
    // hides as soon as less than a whole second is left.
    const double secondsLeft = (m_finishTime - WorldController::getInstance()->getTime()) / 1000;
    const int left = static_cast<int>(std::max(0.0, secondsLeft));
    m_text->setString(CC_SECTOA(left));
    if (left == 0)
    {
        setVisible(false);
        unschedule(&WorldTaskProBar::scheduleTime);
        return;
    }
    // With 90 of 120 seconds left the fill is 0.25. A remainder above the total gives an empty bar
    // instead of a negative scale, and the division is reached only with a total above 0.
    m_fill->setScaleX(left >= m_total ? 0 : 1 - static_cast<float>(left) / static_cast<float>(m_total));
}
