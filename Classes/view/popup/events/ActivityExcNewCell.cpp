/*
 * Draws a level of an exchange event as a list cell, with a small child node for each piece the
 * level asks for. Neither kind of node keeps a copy of the offer: both look it up in the
 * ActivityController by event id and level whenever they need it, so they show its current state.
 * Exchanges and refreshes arrive as notifications: text and button change at once and the icons
 * spin to the new items, while the cell's own glow and the multiple wait for the view's end
 * notifications. Taps go out as notifications carrying the level, and the button opens a
 * confirmation popup.
 */
#include "view/popup/events/ActivityExcNewCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCMathUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJBMFont.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "Net/NetController.h"
#include "Net/command/CommandBase.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/AnimationManager.h"
#include "model/ToolInfo.h"
#include "view/popup/events/ActExcConfirmView.h"
#include "view/popup/events/ActivityExcNewView.h"
#include "view/popup/events/SpinningIcon.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/ShownReward.h"

namespace
{
// Places for pieces in a row. With 4 pieces, 2 places are drawn as free.
constexpr int places = 6;
constexpr float placeWidth = 67;
} // namespace

// An offer

const ActExc2Info& offerOf(const std::string& eventId, int level)
{
    // Static because the function returns a reference, which must outlive the call. A known offer
    // is returned straight from the controller's table, so callers here ask again rather than hold
    // on to it.
    static const ActExc2Info none;
    const auto& events = ActivityController::getInstance()->m_exchangeLevels;
    const auto levels = events.find(eventId);
    if (levels == events.end())
        return none;
    const auto found = levels->second.find(level);
    return found == levels->second.end() ? none : found->second;
}

ShownReward rewardOf(const ActExc2Info& offer)
{
    // Just the first entry of the reward list counts. An offer without a list is read from null.
    return ShownReward::read(offer.reward ? offer.reward->first() : nullptr);
}

std::string offeredItem(const ActExc2Info& offer)
{
    // The id 0 stands for no reward and must not turn into an item named "0".
    const int id = rewardOf(offer).id;
    return id != 0 ? std::to_string(id) : "";
}

// Each label may be null and is then skipped. The amount is the product: 5 pieces at a multiple of
// 3 are shown as 15.
void describeOffer(const ActExc2Info& offer, CCLabelQJ* name, CCLabelQJ* description, CCLabelQJ* amount)
{
    const ShownReward reward = rewardOf(offer);
    ToolInfo& item = toolOf(reward.id);
    if (name)
        name->setString(item.getName());
    if (description)
        description->setString(item.des.empty() ? "" : localText(item.des));
    if (amount)
        amount->setString(CC_ITOA(reward.amount * offer.multiple));
}

// A piece

ActivityExcNewCellCell* ActivityExcNewCellCell::create(const std::string& eventId, int level, int position)
{
    return createWith<ActivityExcNewCellCell>(&ActivityExcNewCellCell::init, eventId, level, position);
}

bool ActivityExcNewCellCell::init(const std::string& eventId, int level, int position)
{
    // Event, level and position must be set before the icon is shown below, because item() looks
    // the piece up by them.
    m_eventId = eventId;
    m_level = level;
    m_position = position;
    // Loading the layout fills m_iconNode through onAssignCCBMemberVariable, so it has to come
    // before the icon is added there.
    CCBLoadFile("ActivityExcNewCellCell", this, this);
    m_icon = SpinningIcon::create(66, true);
    m_iconNode->addChild(m_icon);
    m_icon->show(item());
    observeOnStage(this, ActivityController::exchanged, &ActivityExcNewCellCell::exchanged, Missed::forget);
    observeOnStage(this, ActivityController::exchangeRefreshed, &ActivityExcNewCellCell::refreshed,
                   Missed::forget);
    return true;
}

bool ActivityExcNewCellCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_iconNode);
}

/** Empty when the level asks for fewer by now. */
std::string ActivityExcNewCellCell::item() const
{
    const std::vector<std::string>& pieces = offerOf(m_eventId, m_level).costIds;
    // Positions count from 1 and the list from 0. A position of 0 would wrap round to a huge
    // index, which the size check below turns into an empty item.
    const auto i = static_cast<size_t>(m_position - 1);
    return i < pieces.size() ? pieces[i] : "";
}

void ActivityExcNewCellCell::exchanged(RefObject* level)
{
    // The notification reaches the pieces of other levels too. Those keep their item, so they
    // don't spin and just have their colour refreshed.
    if (numberIn(level) == m_level)
        spin(offerOf(m_eventId, m_level).costIds, ActivityExcNewView::pauseBeforeSpin);
    else
        m_icon->refreshSprColor();
}

void ActivityExcNewCellCell::refreshed(RefObject* /*eventId*/)
{
    const auto& refreshes = ActivityController::getInstance()->m_exchangeRefreshInfos;
    const auto refresh = refreshes.find(m_eventId);
    // If the controller has nothing for this event, no items pass by and the icon goes to its new
    // item without them.
    spin(refresh == refreshes.end() ? std::vector<std::string>() : refresh->second.exchangeIds, 0);
}

/** Backwards through the others, from a random place. */
void ActivityExcNewCellCell::spin(const std::vector<std::string>& others, float delay)
{
    std::vector<std::string> passing;
    if (!others.empty())
    {
        // The remainder keeps each index inside the list. With 4 others and a start of 2, the
        // turns 6 down to 1 give the indices 0, 3, 2, 1, 0, 3.
        const int start = CCMathUtils::getRandomInt(1, static_cast<int>(others.size()));
        for (int turn = turns; turn > 0; --turn)
            passing.push_back(others[static_cast<size_t>(turn + start) % others.size()]);
    }
    // Each position waits one step longer than the one before: the third piece starts 0.6 seconds
    // after the first. The item is looked up now, so the controller must already hold the new
    // offer.
    m_icon->spinTo(item(), passing, delay + static_cast<float>(m_position - 1) * step);
}

// A level

ActivityExcNewCell* ActivityExcNewCell::create(ActivityEventObj* event, int level, bool isExpanded,
                                               Node* listArea)
{
    auto* cell = createWith<ActivityExcNewCell>(&ActivityExcNewCell::init);
    cell->setData(event, level, isExpanded, listArea);
    return cell;
}

bool ActivityExcNewCell::init()
{
    CCBLoadFile("ActivityExcNewCell", this, this);
    // The positions from the layout are kept because addPieces() shifts both backgrounds from
    // them. Starting from the current positions instead would add up the shifts each time the cell
    // is given new data.
    m_middleX = m_middleBg->getPositionX();
    m_rightX = m_rightBg->getPositionX();
    CCCommonUtils::setButtonTitle(m_exchangeBtn, localText("133076"));
    m_glowNode = createWith<CCAniNode>(&CCAniNode::init);
    m_mainNode->addChild(m_glowNode);
    CCBLoadFile("ActExcGlowNode", m_glowNode, m_glowNode);
    m_icon = SpinningIcon::create(80, false);
    m_iconNode->addChild(m_icon);
    // Touches aren't swallowed, since ccTouchBegan() accepts each one wherever it lands and would
    // otherwise keep it from others, such as the button.
    touchesOnStage(this, 1, Swallow::no);
    observeOnStage(this, ActivityController::exchanged, &ActivityExcNewCell::onGetExcSucMsg, Missed::forget);
    observeOnStage(this, ActivityController::exchangeRefreshed, &ActivityExcNewCell::onGetRefreshSucMsg,
                   Missed::forget);
    observeOnStage(this, ActivityExcNewView::endExchange, &ActivityExcNewCell::onGetEndExcPro,
                   Missed::forget);
    observeOnStage(this, ActivityExcNewView::endRefresh, &ActivityExcNewCell::onGetEndRefreshPro,
                   Missed::forget);
    return true;
}

bool ActivityExcNewCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_mainNode, m_iconNode, m_numLabel, m_middleBg, m_rightBg, m_itemNode, m_iconBg, m_touchNode,
                 m_noIconBgNode, m_desNode, m_desBg, m_desNameLabel, m_desInfoLabel, m_exchangeBtn,
                 m_mulNode);
}

ControlHandler ActivityExcNewCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickExchangeBtn", &ActivityExcNewCell::onClickExchangeBtn);
}

// Can be called again on a cell in use to show another level, so whatever the former level left
// behind is cleared first. Event and level have to be set before the refreshes below, which look
// up the offer by them.
void ActivityExcNewCell::setData(ActivityEventObj* event, int level, bool isExpanded, Node* listArea)
{
    m_event = event;
    m_level = level;
    m_isExpanded = isExpanded;
    m_listArea = listArea;
    unschedule(&ActivityExcNewCell::refreshNumLabel);
    m_mulNode->removeAllChildren();
    m_exchangeBtn->setEnabled(false); // a finger on it meant another level

    // An unfolded cell is 143 + 157 = 300 high. Its main part is raised by 157, so that it stays
    // at the top with the description in the space below.
    const float below = isExpanded ? unfolded : 0;
    setContentSize({540, height + below});
    m_mainNode->setPositionY(below);
    m_desNode->setVisible(isExpanded);
    m_glowNode->playTimeline("Loop");
    // This also enables the button again if the level can be exchanged.
    refreshRewardInfo();
    m_icon->show(offeredItem(offer()));
    refreshGlowNode();
    addPieces();
}

void ActivityExcNewCell::addPieces()
{
    m_itemNode->removeAllChildren();
    m_noIconBgNode->removeAllChildren();
    const int pieces = static_cast<int>(offer().costIds.size());
    const float width = placeWidth * static_cast<float>(pieces);
    // With 4 pieces the right end moves 4 * 67 = 268 from its place in the layout, and the middle
    // is stretched by the same width to reach it.
    m_rightBg->setPositionX(m_rightX + width);
    m_middleBg->setPreferredSize({m_rightX - m_middleX + width, m_middleBg->getPreferredSize().height});
    for (int i = 0; i < pieces; ++i)
    {
        Node* piece = ActivityExcNewCellCell::create(m_event->id, m_level, i + 1);
        piece->setPosition(placeWidth * static_cast<float>(i), 0);
        m_itemNode->addChild(piece);
    }
    // Free places are laid from the right end leftwards: with 4 pieces, two of them at 0 and -67.
    // With 6 pieces or more there are none.
    for (int i = 0; i < places - pieces; ++i)
    {
        NineSprite* free = CCLoadSprite::createScale9Sprite("activity1_2.png");
        free->setPreferredSize({60, 130});
        free->setAnchorPoint({1, 0.5f});
        free->setPosition(-placeWidth * static_cast<float>(i), 0);
        m_noIconBgNode->addChild(free);
    }
}

void ActivityExcNewCell::refreshRewardInfo()
{
    describeOffer(offer(), m_desNameLabel, m_desInfoLabel, m_numLabel);
    m_exchangeBtn->setEnabled(ActivityController::getInstance()->checkCanExchange2(m_event->id, m_level));
}

// Kept apart from refreshRewardInfo() so that the glow can wait until the icons have come to rest,
// while text and button change at once.
void ActivityExcNewCell::refreshGlowNode()
{
    m_glowNode->setVisible(ActivityController::getInstance()->checkCanExchange2(m_event->id, m_level));
}

void ActivityExcNewCell::refreshNumLabel(float /*seconds*/)
{
    describeOffer(offer(), m_desNameLabel, m_desInfoLabel, m_numLabel);
}

/** Through what the level may come to offer. */
void ActivityExcNewCell::shuffleReward(float delay)
{
    constexpr int turns = 5;
    const std::vector<std::string>& candidates = offer().rewardIds;
    std::vector<std::string> passing;
    // Each turn draws anew, so an item may pass twice. With 4 candidates, a draw of 3 in turn 5
    // gives index 8 % 4 = 0. Without candidates the loop doesn't run, which also avoids a division
    // by zero.
    for (int turn = turns; turn > 0 && !candidates.empty(); --turn)
        passing.push_back(
            candidates[static_cast<size_t>(CCMathUtils::getRandomInt(1, 6) + turn) % candidates.size()]);
    m_icon->spinTo(offeredItem(offer()), passing, delay);
}

void ActivityExcNewCell::onGetExcSucMsg(RefObject* level)
{
    // An exchange at another level may change whether this one can still be exchanged, so its glow
    // is checked again. For the exchanged level itself the glow waits for onGetEndExcPro().
    if (numberIn(level) != m_level)
        return refreshGlowNode();
    refreshRewardInfo();
    shuffleReward(ActivityExcNewView::pauseBeforeSpin);
}

/** Its multiple is a surprise for the end. */
void ActivityExcNewCell::onGetRefreshSucMsg(RefObject* /*eventId*/)
{
    refreshRewardInfo();
    // Must follow refreshRewardInfo(), which has just written the amount with the multiple. An
    // amount of 5 at a multiple of 3 goes back from 15 to 5 until refreshNumLabel() runs.
    m_numLabel->setString(CC_ITOA(rewardOf(offer()).amount));
    shuffleReward(0);
}

void ActivityExcNewCell::onGetEndExcPro(RefObject* level)
{
    if (numberIn(level) == m_level)
        refreshGlowNode();
}

void ActivityExcNewCell::onGetEndRefreshPro(RefObject* /*unused*/)
{
    refreshGlowNode();
    m_mulNode->removeAllChildren();
    // The multiple's animation takes 0.2 + 0.35 + 0.1 = 0.65 seconds, so the full amount appears
    // 0.7 seconds after it has faded. It is scheduled before the check below, so that the label is
    // also written when there is no multiple to show.
    scheduleOnce(&ActivityExcNewCell::refreshNumLabel, 1.35f);
    if (offer().multiple <= 1)
        return;
    auto* multiple = CCLabelQJBMFont::create("X" + std::to_string(offer().multiple), "pve_fnt_boss.fnt");
    if (!multiple)
        return;
    multiple->setAnchorPoint({0.5f, 0.2f});
    multiple->setScale(5);
    m_mulNode->addChild(multiple);
    // The label shrinks from five times its size, rests and fades. It remains as an invisible
    // child until m_mulNode is next emptied.
    multiple->runAction(
        Sequence::create(ScaleTo::create(0.2f, 1), DelayTime::create(0.35f), FadeOut::create(0.1f)));
}

bool ActivityExcNewCell::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // Where the finger lands doesn't matter yet: ccTouchEnded() decides whether it was a tap and
    // on what.
    return true;
}

void ActivityExcNewCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    constexpr float tapDistance = 10;
    // A finger that moved more than 10 was scrolling. The list area is checked as well, because
    // parts of a cell may lie outside the visible list.
    if (movedDistance(touch) > tapDistance || !isTouchInside(m_listArea.get(), touch))
        return;
    // Just an enabled button keeps the tap to itself. On a disabled one it counts as a tap on the
    // cell.
    const bool isOnButton = m_exchangeBtn->isEnabled() && isTouchInside(m_exchangeBtn, touch);
    if (isOnButton || (m_isExpanded && isTouchInside(m_desBg, touch)))
        return;
    // The head is checked first, so it wins where the two areas overlap.
    if (isTouchInside(m_iconBg, touch))
        post(ActivityExcNewView::headTouched, m_level);
    else if (isTouchInside(m_touchNode, touch))
        post(ActivityExcNewView::bodyTouched, m_level);
}

/** Until the new offers have come, the server may take other goods than those on show. */
void ActivityExcNewCell::onClickExchangeBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    if (NetController::shared()->checkIsAlreadyInQueue(CheckType::sameKey, "act.ex.flush", nullptr))
        return;
    openPopup(ActExcConfirmView::create(m_event->id, m_level));
}
