/*
 * Runs the reward parts of the invitation view: rewards for the number of invited players, a
 * sideways pager of rewards by level, and the list of the invited. A claimed reward moves
 * `m_receiveCount` one milestone on, and `refreshReward` redraws from it. In the pager a swipe
 * sets `m_isSliding`, which blocks new touches there until `endSwipe` clears it, after the slide
 * or at once if there is none. The touch handlers use both the scroll view and the list, so
 * `addLevelRewards` and `setInvitedListInfo` must have run before touches arrive.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/InviteCommands.h"
#include "controller/GCMRewardController.h"
#include "controller/InvitedFriendsListController.h"
#include "controller/LocalController.h"
#include "controller/RewardController.h"
#include "engine/action/CallActions.h"
#include "engine/action/Easings.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/input/Touch.h"
#include "engine/node/Layer.h"
#include "model/InvitedFriendsInfo.h"
#include "view/popup/friends/InviteForGiftView.h"
#include "view/popup/friends/InviteForGiftViewFriendsCell.h"
#include "view/popup/friends/InviteForGiftViewRewardShowCell.h"
#include "view/popup/friends/InviteRewardInfoView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/Request.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr int mostInvited = 20;
constexpr int iconSize = 85;
constexpr float swipe = 10;
constexpr int currentTag = 1000;
constexpr int comingTag = 1001;

/** The number of invited players that brings the next reward. */
int next(int count)
{
    // The first match wins, so the pairs must stay in descending order. A count of 0 gives 1, 4
    // gives 5 and 12 gives 20; from 20 on the result remains 20.
    for (const auto& [from, milestone] :
         {std::pair(10, 20), std::pair(5, 10), std::pair(3, 5), std::pair(1, 3)})
    {
        if (count >= from)
            return milestone;
    }
    return 1;
}
} // namespace

// For so many invited players

void InviteForGiftView::refreshReward(int received)
{
    m_nextRewardCount = next(received);
    // The bar is full at 20 invited players; 5 of them scale it to 0.25.
    m_progressBar->setScaleX(static_cast<float>(m_inviteCount) / mostInvited);
    for (const ValueDict* entry : m_inviteInfo->records("reward"))
    {
        if (entry->getInt("count") == m_nextRewardCount)
            showReward(entry->getArray("reward"));
    }

    // With 4 invited and 3 received, the next milestone is 5 and the button is locked. The second
    // test is needed at the end: `next(20)` is 20 again, so the last reward would otherwise stay
    // open after it was taken.
    const bool isLocked = m_inviteCount < m_nextRewardCount || m_receiveCount >= mostInvited;
    for (const Bound<LayerColor>& cover : m_rwdCover)
        cover->setVisible(isLocked);
    m_rewardBtn->setEnabled(!isLocked);
    if (isLocked)
        m_rewardBtn->setColor({83, 83, 83});
    else
    {
        m_rewardBtn->setColor({255, 255, 255});
        CCCommonUtils::setButtonSprite(m_rewardBtn, "activity1_12.png");
    }
}

void InviteForGiftView::showReward(const ValueArray* list)
{
    const std::vector<ValueDict*> items = recordsOf(list);
    // A reward of two items leaves the third and fourth slot free, and these get a lock and no
    // number.
    if (items.size() == 2)
    {
        for (const int slot : {2, 3})
        {
            m_rwdPicNode[slot]->removeAllChildren();
            m_rwdPicNode[slot]->addChild(CCLoadSprite::createSprite("iron_lock.png"));
            m_rwdNum[slot]->setString("");
        }
    }
    // Bounded by the items and by the slots, so surplus items are not shown.
    for (size_t i = 0; i < std::min(items.size(), std::size(m_rwdPicNode)); ++i)
    {
        const int type = items[i]->getInt("type");
        // Items of another type are skipped and their slot keeps what it showed.
        if (type != RewardController::gold && type != RewardController::goods)
            continue;
        Node* holder = m_rwdPicNode[i];
        m_rwdPicNode[i]->removeAllChildren();
        if (type == RewardController::gold)
        {
            m_rwdPicNode[i]->addChild(
                CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite("ui_gold.png"), iconSize, true));
            // For gold, "value" is the amount itself; for goods it is a record with an id and a
            // number.
            m_rwdNum[i]->setString(items[i]->getText("value"));
        }
        else if (const ValueDict* value = items[i]->getDict("value"))
        {
            CCCommonUtils::createGoodsIcon(value->getInt("id"), holder, {iconSize, iconSize});
            m_rwdNum[i]->setString(value->getText("num"));
        }
    }
}

void InviteForGiftView::onRewardBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    request(this, new InviteRewardCommand(m_nextRewardCount)).then(&InviteForGiftView::onInviteReward);
}

void InviteForGiftView::onInviteReward(ValueDict* data)
{
    ValueArray* rewards = data->getArray("reward");
    // A reply without rewards does not count as received, so the milestone stays claimable.
    if (!rewards || rewards->count() == 0)
        return;
    // Climbs the same ladder as the request: after 3 the reward for 5 was asked for, and `next(3)`
    // is 5. `refreshReward` then aims at 10.
    m_receiveCount = next(m_receiveCount);
    refreshReward(m_receiveCount);
    flyReward(rewards);
}

void InviteForGiftView::flyReward(RefObject* rewards)
{
    if (auto* list = dynamic_cast<ValueArray*>(rewards))
        GCMRewardController::getInstance()->retReward2(list, true);
}

void InviteForGiftView::onRwdInfoClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPopup(InviteRewardInfoView::create());
}

void InviteForGiftView::updateInvitedNum()
{
    const InvitedFriendsListController* invited = InvitedFriendsListController::getInstance();
    m_LbInvitedNum->setString(localText("10003010") + " " + std::to_string(invited->getInvitedNum()) + "/" +
                              std::to_string(invited->m_invitedLimit));
}

// For their levels

void InviteForGiftView::addLevelRewards()
{
    m_rewardShowContainer = Node::create();
    m_rewardShowScroll = ScrollView::create(m_ScViewRewardList->getContentSize(), m_rewardShowContainer);
    m_rewardShowScroll->setAnchorPoint({0, 1});
    m_rewardShowScroll->setTouchPriority(1);
    m_rewardShowScroll->setDirection(ScrollDirection::vertical);
    m_ScViewRewardList->addChild(m_rewardShowScroll);
    // Comes after the scroll view has been created, because showing a cell also scrolls to its
    // top.
    setRewardShowInfo(rewardLevels[m_levelIndex]);
}

void InviteForGiftView::setRewardShowInfo(int level)
{
    auto* cell =
        InviteForGiftViewRewardShowCell::create(InvitedFriendsListController::getRewardItemByLevel(level));
    // The tag marks the one cell at rest; `slideTo` finds it by this tag.
    m_rewardShowContainer->removeChildByTag(currentTag);
    m_rewardShowContainer->addChild(cell, 0, currentTag);
    showFromItsTop(cell);
}

void InviteForGiftView::showFromItsTop(const InviteForGiftViewRewardShowCell* cell)
{
    showFromTop(m_rewardShowScroll, cell->getHG());
}

void InviteForGiftView::updateSelectedLevel()
{
    constexpr float dotDistance = 29;
    constexpr float firstDot = -116;
    m_LbLevelTitle->setString(localText("10003005", {std::to_string(rewardLevels[m_levelIndex])}));
    // The dots are 29 apart: index 0 puts the flag at -116, index 2 at -58.
    m_pageFlag->setPositionX(firstDot + dotDistance * static_cast<float>(m_levelIndex));
}

bool InviteForGiftView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    m_touchStart = touch->getLocation();
    // While a slide is under way a new touch is refused, as a second slide would start with two
    // cells still in the container.
    if (m_page == invitePage)
        return !m_isSliding && isTouchInside(m_rewardShowNode, touch);
    return m_page == invitedPage && isTouchInside(m_invitedTableView, touch);
}

void InviteForGiftView::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    const float x = std::abs(touch->getLocation().x - m_touchStart.x);
    const float y = std::abs(touch->getLocation().y - m_touchStart.y);
    // Below 10 on both axes the direction is not yet decided.
    if (m_page != invitePage || (x < swipe && y < swipe))
        return;
    // A mainly vertical move is left to the scroll view, and so is an exact diagonal.
    if (x <= y)
        return;
    // From here on the gesture is a sideways swipe, and the scroll view is switched off so that it
    // does not move along.
    m_isSliding = true;
    m_rewardShowScroll->setTouchEnabled(false);
}

void InviteForGiftView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // Off for the duration of a possible slide. `endSwipe` switches it on again, either directly
    // below or from `ComeOutAnimFinish`.
    m_rewardShowScroll->setTouchEnabled(false);
    m_invitedTableView->setTouchEnabled(m_page == invitedPage);
    if (m_page == invitedPage)
    {
        m_isSliding = false; // another finger may have changed the page
        return;
    }
    // A finger going from x 400 to 300 gives -100, which means the next level; a move to the right
    // means the previous one.
    const float way = touch->getLocation().x - m_touchStart.x;
    const int index = m_levelIndex + (way < 0 ? 1 : -1);
    // At the first and last level there is no neighbour, so the swipe just ends there.
    if (m_page == invitePage && m_isSliding && std::abs(way) > swipe && index >= 0 &&
        index < static_cast<int>(std::size(rewardLevels)))
        slideTo(index, way < 0 ? 1 : -1);
    else
        endSwipe();
}

void InviteForGiftView::ccTouchCancelled(Touch* /*touch*/, TouchEvent* /*event*/)
{
    endSwipe();
}

void InviteForGiftView::endSwipe()
{
    m_isSliding = false;
    m_rewardShowScroll->setTouchEnabled(true);
}

void InviteForGiftView::slideTo(int index, int from)
{
    constexpr float time = 0.3f;
    // Changed at once, while the title and the page flag follow only when the animation has ended.
    m_levelIndex = index;
    Node* old = m_rewardShowContainer->getChildByTag(currentTag);
    const Point place = old->getPosition();
    // The old cell leaves by its own width on the side opposite to the new one: with `from` 1, x 0
    // and width 600 it goes to -600.
    old->runAction(Sequence::create(
        {EaseSineOut::create(MoveTo::create(
             time, {place.x - static_cast<float>(from) * old->getContentSize().width, place.y})),
         VoidCallback::create(this, &InviteForGiftView::ComeOutAnimFinish)}));

    auto* cell = InviteForGiftViewRewardShowCell::create(
        InvitedFriendsListController::getRewardItemByLevel(rewardLevels[index]));
    // The separate tag lets both cells be told apart while they share the container.
    m_rewardShowContainer->addChild(cell, 100, comingTag);
    // Until it rests, the old one holds the list's height.
    const int raise =
        from < 0 ? std::max(static_cast<int>(old->getContentSize().height - cell->getHG()), 0) : 0;
    const Point rest(cell->getPositionX(), cell->getPositionY() + static_cast<float>(raise));
    cell->setPosition(getPositionX() + static_cast<float>(from) * cell->getContentSize().width, rest.y);
    cell->runAction(EaseSineOut::create(MoveTo::create(time, rest)));
}

void InviteForGiftView::ComeOutAnimFinish()
{
    // The old cell has to go before the new one takes over its tag, or the two could not be told
    // apart.
    m_rewardShowContainer->removeChildByTag(currentTag);
    auto* cell =
        static_cast<InviteForGiftViewRewardShowCell*>(m_rewardShowContainer->getChildByTag(comingTag));
    // Both moves last equally long, so the new cell's may still be running and would override the
    // position set below.
    cell->stopAllActions();
    cell->setTag(currentTag);
    cell->setPosition(0, 0);
    endSwipe();
    updateSelectedLevel();
    showFromItsTop(cell);
}

// The invited players

void InviteForGiftView::updatemInvitedData()
{
    for (const ValueDict::Entry& entry : *InvitedFriendsListController::getInstance()->m_invitedFriendDict)
    {
        const auto* info = dynamic_cast<const InvitedFriendsInfo*>(entry.value);
        // Entries of another type or without a uid get no row.
        if (info && !info->inviteeUid.empty())
            m_invitedUids.push_back(info->inviteeUid);
    }
}

void InviteForGiftView::setInvitedListInfo()
{
    m_TbViewList->growBy(0, static_cast<float>(m_addHeight));
    // Rows come from `m_invitedUids` by index, so `updatemInvitedData` has to fill it before the
    // reload below for them to appear.
    m_invitedTableView = ListView::in(
        m_TbViewList, {635, 400}, [this] { return m_invitedUids.size(); },
        [this](int i)
        { return m_invitedTableView->cell<InviteForGiftViewFriendsCell>(m_invitedUids[i], this); });
    m_invitedTableView->setTouchPriority(1);
    m_invitedTableView->setTouchEnabled(false); // until a first touch has ended on it
    m_invitedTableView->reloadData();
}
