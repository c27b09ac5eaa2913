/*
 * Shows one day of the sign-in calendar and opens its rewards on a tap. The state is not kept in
 * the cell: look derives it from the day and the flags of PortActController each time, and rewards
 * reads the same controller. setData builds the cell from both, with a picture and amount for a
 * single reward or the m_rdNode group for several. When a claim is announced, refreshRd changes
 * the look in place without rebuilding.
 */
#include "view/popup/events/DailyCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "controller/PortActController.h"
#include "controller/RewardController.h"
#include "controller/SoundController.h"
#include "engine/draw/Sprite.h"
#include "view/popup/events/DailyRwdPop.h"
#include "view/popup/items/ChestUseView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"
#include "view/shapes/ShownReward.h"

#include <cmath>

static PortActController* port()
{
    return PortActController::getInstance();
}

DailyCell* DailyCell::create(int day, Node* touchArea)
{
    return createWith<DailyCell>(&DailyCell::init, day, touchArea);
}

// The layout has to be loaded before setData, which writes to the nodes it binds.
bool DailyCell::init(int day, Node* touchArea)
{
    m_touchArea = touchArea;
    CCBLoadFile("qiandaoCell", this, this);
    setData(day);
    touchesOnStage(this, 1, Swallow::no);
    observeOnStage(this, PortActController::loginRewardTaken, &DailyCell::refreshRd);
    return true;
}

bool DailyCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_numLabel, m_dayLabel, m_flashSpr, m_timesBg, m_spr1, m_spr2, m_spr3, m_wenhao,
                 m_picBgSprite, m_bgNode, m_picNode, m_particleNode, m_touchNode, m_rdNode);
}

// With a last day of 5, day 4 is claimed. Day 5 is claimed as well, unless m_isVipValid alone is
// set, which makes it claimable. Day 6 is claimable only while neither flag is set; otherwise it
// waits, as day 7 does in any case.
DailyCell::Look DailyCell::look() const
{
    const int last = port()->m_currentDay;
    const bool onlyVip = !port()->m_isValid && port()->m_isVipValid; // took today's reward
    if (m_dayNum < last || (m_dayNum == last && !onlyVip))
        return Look::claimed;
    if (m_dayNum == last || (m_dayNum == last + 1 && !port()->m_isValid && !port()->m_isVipValid))
        return Look::claimable;
    return Look::waiting;
}

ValueArray* DailyCell::rewards() const
{
    const auto found = port()->m_dailyRewards.find(m_dayNum);
    return found == port()->m_dailyRewards.end() ? nullptr : found->second.reward.getObject();
}

// Can be called again to give the cell another day, so everything from the former day is cleared
// first. A day without rewards ends there and stays blank.
void DailyCell::setData(int day)
{
    useSheets(this, {11});
    m_flashSpr->setVisible(false);
    // Only showReward sets these two. Without the reset, a day with several rewards would go on to
    // recolour the pictures of the day before it.
    m_treasureSpr = nullptr;
    m_rewardSpr = nullptr;
    m_numLabel->setString("");
    m_dayLabel->setString("");
    m_bgNode->removeAllChildren();
    m_picNode->removeAllChildren();
    m_particleNode->setVisible(false);
    // Must be set before rewards and look, which both go by it.
    m_dayNum = day;

    const ValueArray* given = rewards();
    if (!given || given->count() == 0)
        return;
    const bool isSeveral = given->count() > 1;
    m_rdNode->setVisible(isSeveral);
    if (!isSeveral)
        showReward(given->first());
    const Look now = look();
    if (isSeveral && now == Look::claimed)
        onRefreshBaoXiang(true);
    // Both are empty for a day with several rewards, hence the check.
    for (Sprite* sprite : {m_treasureSpr.getObject(), m_rewardSpr.getObject()})
        if (sprite)
            CCCommonUtils::setSpriteGray(sprite, now == Look::claimed);
    m_flashSpr->setVisible(now == Look::claimed);
    m_particleNode->setVisible(now == Look::claimable);
    CCCommonUtils::setNodeShow(false, 3, m_spr1.getObject(), m_spr2.getObject(), m_spr3.getObject());
}

// Draws a single reward: the treasure picture in m_bgNode, the icon in m_picNode, both raised by 6
// so that they stay aligned.
void DailyCell::showReward(RefObject* entry)
{
    constexpr int iconSize = 56;
    constexpr float lift = 6;
    const ShownReward reward = ShownReward::read(entry);
    m_treasureSpr = CCLoadSprite::createSprite("Daily-log_treasure1.png");
    m_treasureSpr->setScale(0.6f);
    m_treasureSpr->moveBy(0, lift);
    m_bgNode->addChild(m_treasureSpr);
    m_rewardSpr = CCLoadSprite::createSprite(pictureOf(reward));
    m_rewardSpr->moveBy(0, lift);
    CCCommonUtils::setSpriteMaxSize(m_rewardSpr, iconSize, true);
    m_picNode->addChild(m_rewardSpr);
    m_numLabel->setString(CC_ITOA(reward.amount));
}

std::string DailyCell::pictureOf(const ShownReward& reward)
{
    return reward.type == RewardController::equip ? CCCommonUtils::getIcon(std::to_string(reward.id))
                                                  : reward.picture();
}

void DailyCell::hideGlowAndCnts()
{
    m_particleNode->setVisible(false);
    m_timesBg->setVisible(false);
    m_dayLabel->setString("");
    if (m_treasureSpr)
        m_treasureSpr->setScale(1);
}

void DailyCell::onRefreshBaoXiang(bool gray)
{
    // Of these three only the visible ones are recoloured; the two sprites below are recoloured
    // regardless.
    for (Sprite* sprite : {m_spr1.getObject(), m_spr2.getObject(), m_spr3.getObject()})
        if (sprite && sprite->isVisible())
            CCCommonUtils::setSpriteGray(sprite, gray);
    CCCommonUtils::setSpriteGray(m_wenhao, gray);
    CCCommonUtils::setSpriteGray(m_picBgSprite, gray);
}

/** A refused claim is told, too, with the last day. */
void DailyCell::refreshRd(RefObject* day)
{
    // look reads the controller again, so the controller must be up to date before the notice goes
    // out. A cell of another day, or one that is still claimable, stays as it is.
    if (numberIn(day) != m_dayNum || look() != Look::claimed)
        return;
    for (Sprite* sprite : {m_treasureSpr.getObject(), m_rewardSpr.getObject()})
        if (sprite)
            CCCommonUtils::setSpriteGray(sprite, true);
    if (m_rdNode->isVisible())
        onRefreshBaoXiang(true);
    m_flashSpr->setVisible(true);
    m_particleNode->setVisible(false);
}

bool DailyCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Kept because the touch is not swallowed: others may scroll with it, and the end of the touch
    // has to tell a tap from a drag.
    m_touchStart = touch->getLocation();
    return m_touchArea && m_touchArea->isVisible() && isTouchInside(m_touchArea, touch);
}

void DailyCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    cellTouchEnded(touch);
}

// Counts as a tap only if it ends inside m_touchNode, under a visible parent, and has hardly
// moved. The fraction is cut off before the comparison, so a movement of 10.9 still passes and 11
// does not.
void DailyCell::cellTouchEnded(Touch* touch)
{
    constexpr float longestTap = 10;
    if (!isTouchInside(m_touchNode, touch) || std::abs(touch->getLocation().y - m_touchStart.y) > 30 ||
        !getParent() || !getParent()->isVisible() || std::trunc(movedX(touch)) > longestTap ||
        std::trunc(movedY(touch)) > longestTap)
        return;
    SoundController::sharedSound()->playEffects("ui_confirm");
    const ValueArray* given = rewards();
    if (!given)
        return;
    // The visibility of m_rdNode, set by setData, tells whether the day has one reward or several.
    if (!m_rdNode->isVisible())
        openPopup(DailyRwdPop::create(m_dayNum));
    else
        ChestRDView::open(given, ChestRDView::dailySignIn);
}
