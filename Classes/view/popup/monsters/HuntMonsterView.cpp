/*
 * Shows the ladder of monsters as a row of cards with the current one in the middle, and below it
 * the rewards and the army advised for it. m_curIndex is the state that the rest follows: drags
 * and arrows change it, move the table to its resting offset and have updateData fill the lower
 * part. The table's own touch handling is off, so the three touch methods move it. The go button
 * sends a search for the current level, and its loading sprite stays visible until a notice says
 * that none was found.
 */
#include "view/popup/monsters/HuntMonsterView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCGraySprite.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/HuntCommands.h"
#include "controller/ArmyController.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/input/Touch.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
// The size at which a card was laid out; cells take their shape from it and their height from the
// list.
constexpr Size cardSize = {260, 400};
// A finger may wander this far on either axis and still count as a tap.
constexpr int tapLimit = 4;
constexpr float edgeWidth = 100; // a tap there turns to the next card

// The level after the highest one beaten. Levels above it are locked, and those below it count as
// beaten.
int nextLevel()
{
    return WorldController::getInstance()->maxMonsterLevelKilled + 1;
}

std::string statusOf(const HuntMonsterInfo& info)
{
    // With level 4 as the highest beaten, a card of level 7 is locked and names level 6 as the one
    // to beat first, level 3 is done, and level 5 compares the player's army with the power
    // advised.
    if (info.level > nextLevel())
        return localText("7100239", {std::to_string(info.level - 1)});
    if (info.level < nextLevel())
        return localText("7100245");
    return localText(ArmyController::getInstance()->curArmsMax < info.arms ? "7100238" : "7100237");
}

/** A beaten monster is grey; null when its picture is not loaded. */
Sprite* createBust(const HuntMonsterInfo& info)
{
    // The level that is next in turn keeps its colours too, as do the locked ones.
    if (info.level >= nextLevel())
        return CCLoadSprite::createSprite(info.icon);
    SpriteFrame* frame = CCLoadSprite::getSF(info.icon);
    return frame ? CCGraySprite::createWithSpriteFrame(frame) : nullptr;
}
} // namespace

// A card

HuntMonsterItem* HuntMonsterItem::create()
{
    return createWith<HuntMonsterItem>(&HuntMonsterItem::init);
}

bool HuntMonsterItem::init()
{
    CCBLoadFile("HuntMonsterItem", this, this);
    return true;
}

bool HuntMonsterItem::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_levelLabel, m_nameLabel, m_armsLabel, m_tuijianLabel, m_iconNode, m_mainNode);
}

// Cards are reused while scrolling, so each label is written and the old picture removed, even if
// no new one can be made.
void HuntMonsterItem::setData(const HuntMonsterInfo& info)
{
    m_levelLabel->setString(std::to_string(info.level));
    m_nameLabel->setString(info.name);
    m_armsLabel->setString(CC_ITOA(info.arms));
    m_tuijianLabel->setString(statusOf(info));
    m_iconNode->removeAllChildren();
    if (Sprite* bust = createBust(info))
    {
        // Anchored at the middle of its lower edge, so that pictures of different heights stand on
        // the same ground.
        bust->setAnchorPoint({0.5f, 0});
        bust->setScale(0.7f);
        m_iconNode->addChild(bust);
    }
}

// The view

HuntMonsterView* HuntMonsterView::create()
{
    return createWith<HuntMonsterView>(&HuntMonsterView::init);
}

bool HuntMonsterView::init()
{
    PopupBaseView::init();
    useSheets(this, {11, 1009, 206});
    setTitleName(localText("7100236"));
    loadLayout(this, "HuntMonsterView");
    if (!m_listNode)
        return false;
    m_tuijian->setString(localText("7100243"));
    m_jisha->setString(localText("7100241"));
    CCCommonUtils::setButtonTitle(m_goto, localText("7100242"));

    // The order matters from here on: the table counts m_infoList, the cards compare with the
    // refreshed army, and the cells use the size that stretchToWindow works out.
    m_infoList = HuntMonsterInfo::readLadder();
    ArmyController::getInstance()->refreshCurArmsMax(); // the cards compare with it
    stretchToWindow();
    addTable();
    // The number of beaten levels is used as the index of the next monster: after level 4 it is
    // index 4, the fifth card. Outside the ladder the last card is taken, and an empty ladder
    // gives -1, which getCurrentInfo answers with null.
    m_curIndex = WorldController::getInstance()->maxMonsterLevelKilled;
    if (m_curIndex < 0 || m_curIndex >= levelCount())
        m_curIndex = levelCount() - 1;
    m_tableView->setContentOffset(getRestingOffset());

    // Its visibility is also the mark of a running search, which onConGoOn checks.
    m_loadingSprite = CCLoadSprite::createSprite("loading_1.png");
    m_loadingSprite->setVisible(false);
    m_loadingSprite->setPosition(m_goto->getContentSize().width / 2, m_goto->getContentSize().height / 2);
    m_goto->addChild(m_loadingSprite);

    scheduleOnce(&HuntMonsterView::scrollEndCallBack, 0.1f);
    scrollViewDidScroll();
    touchesOnStage(this, 3, Swallow::no);
    observeOnStage(this, GetNextlvMonsterCommand::noneFound, &HuntMonsterView::callBackMSG);
    return true;
}

// The same button serves for each name asked for.
Node* HuntMonsterView::getGuideNode(const std::string& /*name*/)
{
    return m_goto;
}

/** The cards grow with the window. */
void HuntMonsterView::stretchToWindow()
{
    // What the window has in height beyond the designed content. The list grows by it, and the
    // main node moves down by as much.
    const float extra =
        std::trunc(Director::shared()->getWinSize().height) - std::trunc(getContentSize().height);
    const Size designed = m_listNode->getContentSize();
    const Size list = {std::trunc(designed.width), std::trunc(designed.height + extra)};
    m_listNode->setContentSize(list);
    m_mainNode->moveBy(0, -extra);
    // Keeps the proportions of a card: a list 600 high gives cells 260 * 600 / 400 = 390 wide.
    m_cellSize = {cardSize.width * list.height / cardSize.height, list.height};
}

// Bindings

bool HuntMonsterView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_tuijian, m_jianyi, m_jisha, m_goto)
        .asFamily("m_armsLabel0", m_armsLabel)
        .asFamily("m_itemNode0", m_itemNode)
        .MEMBERS(m_listNode, m_mainNode, m_btnLeft, m_btnRight, m_moveBar);
}

ControlHandler HuntMonsterView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onConGoOn", &HuntMonsterView::onConGoOn)
        .does("onBtnLeft", &HuntMonsterView::onBtnLeft)
        .does("onBtnRight", &HuntMonsterView::onBtnRight);
}

// The row of cards. An empty cell at each end lets the first and the last card reach the middle.

void HuntMonsterView::addTable()
{
    m_tableView = ListView::in(
        m_listNode, m_cellSize, [this] { return m_infoList.size() + 2; },
        [this](int cell) { return fillCell(cell); });
    m_tableView->setCellSizes([this](int cell) { return sizeOfCell(cell); });
    m_tableView->setDirection(ScrollDirection::horizontal);
    // Dragging is done in ccTouchMoved, and a second handler in the table would move the row as
    // well.
    m_tableView->setTouchEnabled(false);
    m_tableView->onScroll([this] { scrollViewDidScroll(); });
    m_tableView->reloadData();
}

Size HuntMonsterView::sizeOfCell(int cell)
{
    if (!isSpacer(cell))
        return m_cellSize;
    // Half of what a card leaves free: in a list 640 wide with cells of 390 the spacer is 125, so
    // the first card has its centre at 125 + 195 = 320, the middle of the list.
    return {(m_listNode->getContentSize().width - m_cellSize.width) / 2, m_cellSize.height};
}

TableViewCell* HuntMonsterView::fillCell(int cell)
{
    // The cast holds because this method is what makes the cells, spacers included, and it makes
    // them all as HuntMonsterItem.
    auto* card = static_cast<HuntMonsterItem*>(m_tableView->dequeueCell());
    if (!card)
    {
        card = HuntMonsterItem::create();
        // Fills nine tenths of the cell, which leaves a gap between neighbours. A reused card
        // already has this scale.
        card->setScale(m_cellSize.height / cardSize.height * 0.9f);
    }
    // A spacer may be a reused card with old data on it, so it is hidden, and a card that was a
    // spacer is shown again.
    card->setVisible(!isSpacer(cell));
    if (!isSpacer(cell))
        card->setData(m_infoList[cell - 1]);
    return card;
}

/** Cards shrink towards the sides. */
void HuntMonsterView::scrollViewDidScroll()
{
    const float middle = m_listNode->getContentSize().width / 2;
    const float left = std::trunc(middle - 100);
    const float right = std::trunc(middle + 100);
    const float offset = m_tableView->getContentOffset().x;
    for (Node* child : m_tableView->getContainer()->getChildren())
    {
        auto* card = dynamic_cast<HuntMonsterItem*>(child);
        if (!card)
            continue;
        // The position within the container plus the scroll offset gives the place in the list.
        const float centre = card->getPositionX() + m_cellSize.width / 2 + offset;
        const float beyond = std::max({left - centre, centre - right, 0.f});
        // Within 100 of the middle a card keeps its full size; beyond that it loses a thousandth
        // for each unit, down to 0.8. In a list 640 wide a centre at 520 is 100 beyond the limit
        // of 420 and gives 0.9.
        card->setMainScale(std::max(1 - beyond / 1000, 0.8f));
    }
    // The way from the first card to the last. Five cells of 390 make 1560, so an offset of -780
    // puts the mark at 36 + 256 = 292. A single card has no way to go and leaves the mark at 36.
    const float way = (levelCount() - 1) * m_cellSize.width;
    m_moveBar->setPositionX(36 + (way > 0 ? 512 * -offset / way : 0));
}

void HuntMonsterView::scrollEndCallBack(float /*seconds*/)
{
    updateData();
    m_startOffsetX = m_tableView->getContentOffset().x;
}

// The level in the middle

const HuntMonsterInfo* HuntMonsterView::getCurrentInfo() const
{
    // Null for an index outside the ladder, which is the case when the ladder is empty.
    return m_curIndex >= 0 && m_curIndex < levelCount() ? &m_infoList[m_curIndex] : nullptr;
}

void HuntMonsterView::updateData()
{
    const HuntMonsterInfo* info = getCurrentInfo();
    if (!info)
        return;
    m_btnLeft->setVisible(m_curIndex != 0);
    m_btnRight->setVisible(m_curIndex == 0 || m_curIndex != levelCount() - 1);
    showRewards(*info);
    // Slots for which the monster names no army show "0", so nothing remains from the card before.
    for (int i = 0; i < slotCount; ++i)
        m_armsLabel[i]->setString(i < std::ssize(info->needArmy) ? info->needArmy[i] : "0");
    m_jianyi->setString(localText("7100240", {CC_ITOA(info->needNum)}));
    // Levels already beaten can be hunted again; just the locked ones switch the button off.
    m_goto->setEnabled(info->level <= nextLevel());
}

void HuntMonsterView::showRewards(const HuntMonsterInfo& info)
{
    // All slots are cleared first, since the next monster may have fewer rewards than the last.
    for (const Bound<Node>& slot : m_itemNode)
        slot->removeAllChildren();
    const int count = std::min(static_cast<int>(info.rewards.size()), slotCount);
    const float width = getContentSize().width;
    // Three rewards in a width of 640 give a step of 160 and places at -160, 0 and 160.
    const float step = std::trunc(width / (count + 1));
    for (int i = 0; i < count; ++i)
    {
        const ValueDict* item = rowOf(info.rewards[i]);
        const int quality = item->getInt("color");
        // The background of the quality comes first, so that the icon lies over it.
        for (const std::string& frame :
             {CCCommonUtils::getToolBgByColor(quality), item->getText("icon") + ".png"})
        {
            Sprite* picture = CCLoadSprite::createSprite(frame);
            picture->setScale(0.8f);
            m_itemNode[i]->addChild(picture);
        }
        m_itemNode[i]->setPositionX(-width / 4 + i * step);
    }
}

// Touches

bool HuntMonsterView::inListNode(const Touch* touch)
{
    const Point place = m_listNode->convertToNodeSpace(touch->getLocation());
    const Size& size = m_listNode->getContentSize();
    return place.x > 0 && place.x < size.width && place.y > 0 && place.y < size.height;
}

bool HuntMonsterView::isTouchForOthers() const
{
    // A touch that began outside the list is left alone while the current card has a cell. The 1
    // skips the spacer in front.
    return !m_touchInList && m_tableView->cellAtIndex(m_curIndex + 1);
}

bool HuntMonsterView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    m_isMoving = false;
    m_startOffsetX = m_tableView->getContentOffset().x;
    m_touchInList = inListNode(touch);
    // Claims the touch wherever it began, as the later events are needed to decide;
    // isTouchForOthers sorts it out there.
    return true;
}

void HuntMonsterView::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    if (isTouchForOthers() || !inListNode(touch))
        return;
    // Set before the distance is checked, so even a drag too short to move the row here can still
    // turn a card in ccTouchEnded.
    m_isMoving = true;
    const float moved = std::trunc(touch->getLocation().x - touch->getStartLocation().x);
    if (std::abs(moved) <= byScreen(10, 24))
        return;
    const float last = std::trunc(m_tableView->minContainerOffset().x);
    // Held between the last offset, which is negative, and 0: from -390 a drag of 500 to the right
    // would give 110 and stops at 0.
    m_tableView->setContentOffset({std::max(std::min(std::trunc(m_startOffsetX + moved), 0.f), last), 0});
}

void HuntMonsterView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (isTouchForOthers())
        return;
    const Point start = touch->getStartLocation();
    // Positive when the finger went to the left, which leads to later cards.
    const int toTheLeft = static_cast<int>(start.x - touch->getLocation().x);
    const int down = static_cast<int>(start.y - touch->getLocation().y);
    if (std::abs(toTheLeft) <= tapLimit && std::abs(down) <= tapLimit)
    {
        if (start.x < edgeWidth)
            onBtnLeft(nullptr, 0);
        else if (start.x > getContentSize().width - edgeWidth)
            onBtnRight(nullptr, 0);
    }
    else if (m_isMoving)
        snap(toTheLeft);
    else
        updateData();
}

/** The shortest drag is enough for one card. */
void HuntMonsterView::snap(int toTheLeft)
{
    // Cutting off the fraction rounds a drag to the right up to a full card, and the added 1 does
    // so for a drag to the left. With cells of 390 and index 2, 50 to the left gives 3.13 and so
    // 3, 50 to the right gives 1.87 and so 1. A purely vertical drag adds 0 and stays at 2.
    const float place = m_curIndex + toTheLeft / m_cellSize.width + (toTheLeft > 0 ? 1 : 0);
    m_curIndex = std::min(std::max(static_cast<int>(place), 0), levelCount() - 1);
    m_tableView->setContentOffset(getRestingOffset(), true);
    scrollEndCallBack(0);
}

void HuntMonsterView::stepTo(int index)
{
    // Ends a movement still under way, which would otherwise pull the row against the new one.
    m_tableView->getContainer()->stopAllActions();
    m_curIndex = index;
    m_tableView->setContentOffsetInDuration(getRestingOffset(), 0.2f);
    scrollEndCallBack(0);
}

// Handlers

void HuntMonsterView::onBtnLeft(RefObject* /*sender*/, unsigned /*event*/)
{
    // At the first card nothing happens; this matters for taps at the edge, which come here even
    // when the arrow is hidden.
    if (m_curIndex >= 1)
        stepTo(m_curIndex - 1);
}

void HuntMonsterView::onBtnRight(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_curIndex < levelCount() - 1)
        stepTo(m_curIndex + 1);
}

void HuntMonsterView::onConGoOn(RefObject* /*sender*/, unsigned /*event*/)
{
    const HuntMonsterInfo* info = getCurrentInfo();
    // One search at a time: further taps are ignored while the loading sprite shows.
    if (!info || m_loadingSprite->isVisible())
        return;
    m_loadingSprite->setVisible(true);
    m_loadingSprite->runAction(RepeatForever::create(RotateTo::create(0.5f, 720)));
    (new GetNextlvMonsterCommand(info->level))->sendAndRelease();
}

void HuntMonsterView::callBackMSG(RefObject* /*notice*/)
{
    // Hiding the sprite also lets onConGoOn accept the next tap.
    m_loadingSprite->setVisible(false);
}
