/*
 * Builds the rows of the event list. ActivityListNewCell asks isScripted() and wraps one of two
 * kinds of row, both of which load the ActivityListCell layout, show the event's name and update a
 * countdown where the event has one. The shared base handles the start of a touch and shrinks the
 * row; each kind ends the touch itself, restores the scale and opens the event if the finger
 * hardly moved. The game's own rows also listen for two notifications, the refresh of the score
 * event's text and the return of a payment.
 */
#include "view/popup/events/ActivityListCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "controller/ActivityController.h"
#include "controller/GoldExchangeController.h"
#include "controller/LocalController.h"
#include "controller/LuaController.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "model/GoldExchangeItem.h"
#include "view/popup/events/ActivityListView.h"
#include "view/popup/events/EventParts.h"
#include "view/popup/events/EventWindows.h"
#include "view/popup/offers/PackOffer.h"
#include "view/shapes/OnStage.h"

#include <cmath>

namespace
{
// The farthest that a finger may move before its touch counts as a scroll of the list and no
// longer as a tap.
constexpr float tapDistance = 10;
constexpr const char* scoreEvent = "57000";
constexpr Color3B nameColor{255, 220, 166};
constexpr Color3B textColor{255, 232, 205};
constexpr Color3B cardColor{0, 234, 255};
} // namespace

// Exchange events are always scripted, and so are alliance bosses except for id 57003. A boss with
// id 57004 thus gets the script pack's row, while 57003 falls to ActivityListCell, whose setData()
// therefore handles the boss type too. The event must not be null.
bool isScripted(const ActivityEventObj* event)
{
    constexpr const char* ownBoss = "57003";
    return event->type == ActivityEventObj::exchangeEvent ||
           (event->type == ActivityEventObj::allianceBoss && event->id != ownBoss);
}

// Both rows

void EventRow::keep(ActivityEventObj* event, Node* listArea)
{
    m_event = event;
    m_listArea = listArea;
    // Touches aren't swallowed, so the list under the rows can take the same touch and scroll.
    touchesOnStage(this, 1, Swallow::no);
}

// A refused touch brings no ccTouchEnded(), which is where the scale is restored, so the row must
// not shrink before both tests have passed.
bool EventRow::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTouchInside(m_listArea.get(), touch) || !isTouchInside(touchArea(), touch))
        return false;
    setScale(0.98f);
    return true;
}

// The game's own

ActivityListCell* ActivityListCell::create(ActivityEventObj* event, Node* listArea)
{
    return createWith<ActivityListCell>(&ActivityListCell::init, event, listArea);
}

bool ActivityListCell::init(ActivityEventObj* event, Node* listArea)
{
    // The layout comes first, as it binds the labels that styleTexts() and setData() write to.
    loadLayout(this, "ActivityListCell");
    styleTexts();
    keep(event, listArea);
    setData(event);
    tickOnStage(this, &ActivityListCell::onGameTick);
    observeOnStage(this, "pay_return", &ActivityListCell::payReturn);
    observeOnStage(this, ActivityListView::cellRefresh, &ActivityListCell::refreshData);
    if (event->type == ActivityEventObj::special)
        tellStoreFailures(this);
    return true;
}

bool ActivityListCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_touchNode, m_nameLabel, m_infoTTF, m_timeLabel1, m_btnInfo, m_lblItem1, m_lblItem2,
                 m_moreLabel, m_desText1, m_rewardName, m_timeLabel2, m_aIcon, m_cardNode, m_cellNode)
        .as("cardRewardNode", m_cardRewardNode);
}

void ActivityListCell::styleTexts()
{
    const struct
    {
        const Bound<CCLabelQJ>& label;
        Color3B color;
        const char* font = "Arial_Bold_Regular.fnt";
    } styles[] = {
        {m_nameLabel, nameColor},  {m_infoTTF, textColor},  {m_timeLabel1, textColor},
        {m_lblItem1, textColor},   {m_lblItem2, textColor}, {m_moreLabel, textColor, "Arial_Bold.fnt"},
        {m_timeLabel2, textColor}, {m_desText1, cardColor}, {m_rewardName, cardColor},
    };
    for (const auto& [label, color, font] : styles)
    {
        label->setFntFile(font);
        label->setColor(color);
    }
}

void ActivityListCell::onEnter()
{
    EventRow::onEnter();
    // Shows the countdown at once instead of at the next tick.
    onGameTick(0);
}

void ActivityListCell::setData(ActivityEventObj* event)
{
    m_event = event;
    const int type = event->type;
    m_nameLabel->setString(event->name);
    // The last event's picture has to go first, or a second call would lay the new one over it.
    m_aIcon->removeAllChildren();
    m_aIcon->addChild(CCLoadSprite::createSprite(CCCommonUtils::format("Ativity_iconLogo_%d.png", type)));
    m_cardNode->setVisible(false);
    m_cardRewardNode->setVisible(false);
    m_btnInfo->setVisible(type == ActivityEventObj::special);

    const bool hasPhases = type == ActivityEventObj::general || type == ActivityEventObj::monsterSiege;
    const bool isShown =
        hasPhases || type == ActivityEventObj::allianceBoss || type == ActivityEventObj::crossServerWar;
    m_cellNode->setVisible(isShown);
    if (hasPhases)
        onGameTick(0);
    if (hasPhases && event->id == scoreEvent)
        refreshData(nullptr);
    else if (isShown)
        m_infoTTF->setString(localText(event->desc_info));
    // Comes after the texts are set, since the description's height decides where the time goes.
    placeTime();
}

/** Below the line above it, which may wrap. */
void ActivityListCell::placeTime()
{
    // With a description at y 100.5 and 30 high, the time goes to trunc(80.5) - 15 = 65. On HD the
    // time's own half height and a gap of 25 come off instead: at y 100, with a time label 20
    // high, that is 100 - 15 - 10 - 25 = 50.
    const float info = m_infoTTF->getPositionY();
    const float half = m_infoTTF->getShownSize().height / 2;
    if (isHD())
        m_timeLabel1->setPositionY(info - half - m_timeLabel1->getShownSize().height / 2 - 25);
    else
        m_timeLabel1->setPositionY(std::trunc(std::trunc(info - 20) - half));
}

void ActivityListCell::onGameTick(float /*seconds*/)
{
    if (m_event->type == ActivityEventObj::special || m_event->type == ActivityEventObj::boardOnly)
    {
        if (m_event->type == ActivityEventObj::boardOnly)
            m_timeLabel1->setString("");
        // These two types have no countdown, so their first tick also ends the ticking.
        unschedule(&ActivityListCell::onGameTick);
        return;
    }
    m_timeLabel1->setString(countdownOf(m_event));
}

/** The phase of the score event. */
void ActivityListCell::refreshData(RefObject* /*unused*/)
{
    if (m_event->type != ActivityEventObj::general || m_event->id != scoreEvent)
        return;
    const ActivityEventInfo& score = ActivityController::getInstance()->m_currentEvent;
    // The name is empty until ActivityListView::getServerData() has stored one, and also when the
    // server sent none; the row then shows text 105800.
    m_infoTTF->setString(score.name.empty() ? localText("105800") : titleOf(score));
}

void ActivityListCell::payReturn(RefObject* packId)
{
    const GoldExchangeItem* pack = GoldExchangeController::findPack(m_event->activityid);
    // The notice isn't addressed to one row, so a row passes it on only if the pack found for its
    // own event has the id that came with it. An event without a pack has a null here.
    if (pack && pack->id == textIn(packId))
        post(GoldExchangeController::exchangeInfo, packId);
}

void ActivityListCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    setScale(1);
    if (movedDistance(touch) <= tapDistance)
        openFromRow(m_event);
}

// The script pack's

ActivityListLuaCell* ActivityListLuaCell::create(ActivityEventObj* event, Node* listArea)
{
    return createWith<ActivityListLuaCell>(&ActivityListLuaCell::init, event, listArea);
}

bool ActivityListLuaCell::init(ActivityEventObj* event, Node* listArea)
{
    setContentSize(ActivityListView::sizeOfRow());
    CCLoadSprite::doResourceByCommonIndex(500, true);
    CCBLoadFile("ActivityListCell", this, this);
    m_cardNode->setVisible(false);
    m_cellNode->setVisible(true);
    m_nameLabel->setString(event->name);
    m_infoTTF->setString(localText(event->desc_info));
    m_nameLabel->setColor(nameColor);
    m_infoTTF->setColor(textColor);
    m_timeLabel1->setColor(textColor);
    LuaController* scripts = LuaController::getInstance();
    if (scripts->checkActLuaValid(event))
    {
        Node* picture = scripts->createActivityListCellSprite(event);
        // A null or childless picture leaves the icon that the layout brought.
        if (picture && picture->getChildrenCount() > 0)
        {
            m_aIcon->removeAllChildren();
            m_aIcon->addChild(picture);
        }
    }
    keep(event, listArea);
    tickOnStage(this, &ActivityListLuaCell::onGameTick);
    return true;
}

bool ActivityListLuaCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_nameLabel, m_infoTTF, m_timeLabel1, m_aIcon, m_cardNode, m_cellNode);
}

void ActivityListLuaCell::onEnter()
{
    EventRow::onEnter();
    onGameTick(0);
}

void ActivityListLuaCell::onGameTick(float /*seconds*/)
{
    m_timeLabel1->setString(countdownOf(m_event));
}

void ActivityListLuaCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    setScale(1);
    // Strictly less: a move of 9 opens the event, one of 10 doesn't.
    if (movedDistance(touch) < tapDistance)
        openFromScripted(m_event);
}

// The list's row

ActivityListNewCell* ActivityListNewCell::create(ActivityEventObj* event, Node* listArea)
{
    auto* cell = createWith<ActivityListNewCell>(&ActivityListNewCell::init);
    cell->setData(event, listArea);
    return cell;
}

void ActivityListNewCell::setData(ActivityEventObj* event, Node* listArea)
{
    // Builds the row anew on each call, as the next event may need the other kind of row.
    removeAllChildren();
    Node* row = nullptr;
    if (isScripted(event))
        row = ActivityListLuaCell::create(event, listArea);
    else
        row = ActivityListCell::create(event, listArea);
    row->moveBy(0, -10);
    addChild(row);
}
