/*
 * Shows an alliance's header and flag, and in the space below either a scroll of function tiles
 * topped by the newest event, or the list of events. Both modes draw on m_showEvents, a sorted
 * copy of the event map in AllianceManager, so a change there has to pass through getEvents before
 * a redraw. Entering the stage draws the current mode and asks the server for events; the answer
 * is merged into the manager, copied back and drawn again. Notices from the manager renew the
 * flag, the announcement, the events and the mark for applicants. Touches are tested by hand when
 * the finger lifts, and what they can open depends on the mode.
 */
#include "view/popup/alliance/AllianceInfoView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/AllianceListCommands.h"
#include "controller/AllianceManager.h"
#include "controller/ChatController.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "controller/SoundController.h"
#include "controller/WorldController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/Easings.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/AllianceEventInfo.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/AllianceEditAnnounceView.h"
#include "view/popup/alliance/AllianceFlagPar.h"
#include "view/popup/alliance/AllianceFunView.h"
#include "view/popup/alliance/AllianceInfoMembersView.h"
#include "view/popup/alliance/AllianceInfoRows.h"
#include "view/popup/alliance/AllianceInviteView.h"
#include "view/popup/alliance/AllianceScienceView.h"
#include "view/popup/alliance/AllianceTerritoryView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/world/GoToTile.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/PlayerTexts.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
// Vertical movement from which a touch counts as scrolling: 29 is still a tap, 30 is not.
constexpr int tapLimit = 30;
// The tiles get the tags from here upwards in the order of the table below, 1000 to 1006, so
// newestTag just under it stays free for the event row.
constexpr int functionTag = 1000;
constexpr int newestTag = 999;

struct Function
{
    AllianceFunCell::Type type;
    const char* name;
    const char* icon;
};
// The order is that on screen, from the top, and it also fixes the tags. getGuideNode looks for
// the sign-in tile at functionTag + 1, so signIn has to remain the second entry, or that offset
// must change with it.
constexpr Function functions[] = {{AllianceFunCell::war, "115190", "allianceWar.png"},
                                  {AllianceFunCell::signIn, "5000105", "com7_wageicon.png"},
                                  {AllianceFunCell::science, "115159", "allianceScience.png"},
                                  {AllianceFunCell::shop, "115206", "allianceShop.png"},
                                  {AllianceFunCell::help, "115077", "allianceHelp.png"},
                                  {AllianceFunCell::commentBoard, "115929", "icon_comment.png"},
                                  {AllianceFunCell::territory, "115301", "territory_building_lv1.png"}};

void setHeight(Node* node, float height)
{
    node->setContentSize({node->getContentSize().width, height});
}
} // namespace

AllianceInfoView* AllianceInfoView::create(AllianceInfo* alliance)
{
    return createWith<AllianceInfoView>(&AllianceInfoView::init, alliance);
}

// The layout has to be loaded before its bound nodes are touched, and fitWindow has to set the
// heights before the list and the scroll view are made inside those nodes. The view starts with
// the functions, as the two nodes of the events are hidden here.
bool AllianceInfoView::init(AllianceInfo* alliance)
{
    m_info = alliance;
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {205, 7, 504});
    CCBLoadFile("NewAllianceInfoView02", this, this);
    fitWindow();
    m_bottomNode->setVisible(false);
    m_eventNode->setVisible(false);
    // The bounce moves this node, so its place in the layout is kept to start from and to come
    // back to.
    m_applyNodePos = m_applyNode->getPosition();

    // This label is never added to the view; it only serves sizeOfRow. The width is fixed at 515
    // and the height left at 0, so that the text wraps and its height follows from the number of
    // lines.
    m_measureTxt = CCLabelQJTTF::create("", byScreen(20, 36));
    m_measureTxt->setHorizontalAlignment(HorizontalAlignment::left);
    m_measureTxt->setDimensions({515, 0});
    m_inviteTxt->setString(localText("115265"));
    m_mailTxt->setString(localText("115900"));
    m_memberTxt->setString(localText("115266"));
    m_managerTxt->setString(localText("115258"));

    const Size rowSize = byScreen(Size{640, 60}, Size{1536, 120});
    m_eventTable = ListView::in(
        m_eventNode, rowSize, [this] { return m_showEvents.size(); },
        [this](int i)
        {
            auto* cell = m_eventTable->cell<AllianceEventCell>(m_showEvents[i].getObject(), newerThan(i));
            cell->setZOrder(INT_MAX - i); // its time may reach into the row above
            return cell;
        });
    m_eventTable->setCellSizes([this](int i) { return sizeOfRow(i); });
    m_eventTable->setTouchPriority(1);
    // The announcement counts as a row here, so asking by pulling starts with four real events
    // beside it, and ends once 100 rows are known. callMore may still decline when the server has
    // no more.
    m_eventTable->onPullPastEnd(40,
                                [this]
                                {
                                    if (m_showEvents.size() >= 5 && m_showEvents.size() < 100)
                                        callMore();
                                });
    m_funScroll = scrollIn(m_funList, 3);

    // The announcement is made on the player's side when the manager has none yet. It goes into
    // m_showEvents at once, so that the functions have a row to show above them before the server
    // has answered.
    AllianceManager* manager = AllianceManager::getInstance();
    if (!manager->eventMap.contains(AllianceManager::announcementKey))
        manager->addAnnounceEvent();
    AllianceEventInfo* announcement = manager->eventMap[AllianceManager::announcementKey];
    announcement->content = AllianceInfo::own().announce; // another member may have written it
    m_showEvents.push_back(announcement);

    // ccTouchBegan accepts all touches, so they must not be swallowed here, or the lists and tiles
    // that handle touches themselves would get none.
    touchesOnStage(this, 3, Swallow::no);
    observeOnStage(this, AllianceManager::iconChange, &AllianceInfoView::changeAllicaneIcon);
    observeOnStage(this, AllianceManager::announceChange, &AllianceInfoView::updateAnnounce, Missed::forget);
    observeOnStage(this, AllianceManager::eventAdded, &AllianceInfoView::updateAllianceEvent, Missed::forget);
    observeOnStage(this, AllianceManager::applyNumChange, &AllianceInfoView::updateApplyFlag);
    return true;
}

// The rest of the window's height goes to the two lists, with a fixed part kept for what surrounds
// them. In a window 1136 high the events get 596 and the functions 681.
void AllianceInfoView::fitWindow()
{
    const Size window = Director::shared()->getWinSize();
    setContentSize(window);
    m_redBack->setContentSize(window);
    m_redBack->setPositionY(window.height);
    setHeight(m_eventNode, window.height - 445 - 95);
    setHeight(m_funList, window.height - 360 - 95);
}

bool AllianceInfoView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_leaderTxt, m_nameTxt, m_powerTxt, m_membersTxt, m_language, m_mailTxt, m_inviteTxt,
                 m_memberTxt, m_managerTxt, m_applyTipNum, m_titleTxt, m_mailSpr, m_inviteSpr, m_memberSpr,
                 m_managerSpr, m_applyFlag, m_btnArrow, m_redBack, m_EditNode, m_announceNode, m_allianceIcon,
                 m_funList, m_bottomNode, m_allianceIconClickNode, m_eventNode, m_btnNode, m_applyNode,
                 m_container);
}

ControlHandler AllianceInfoView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onArrowBtnClick", &AllianceInfoView::onArrowBtnClick)
        .does("onTipBtnClick", &AllianceInfoView::onTipBtnClick);
}

// This also runs when the view comes back on stage, so it redraws the mode that was left and does
// not reset it. The check for m_info has to come before isOwn, which reads it.
void AllianceInfoView::onEnter()
{
    PopupBaseView::onEnter();
    UIComponent::getInstance()->showPopupView(HudModes::ownTitle, true);
    loadSheets({7, 205});
    if (!m_info)
        return closeSelf();
    m_titleTxt->setString(localText(isOwn() ? "115000" : "115025"));
    if (showsEvents())
        m_eventTable->reloadInPlace();
    else
        initFun();
    // Once the server has told a total, coming back on stage does not ask again; further events
    // are fetched by pulling the list.
    if (m_eventNum == 0)
        callMore();
    // updateApplyFlag returns early for a foreign alliance or a low rank and leaves the node as it
    // is, so it has to be hidden first.
    m_applyNode->setVisible(false);
    updateApplyFlag(nullptr);
    WorldController::getInstance()->refreshAllianceZoneFightingCount(0);
}

void AllianceInfoView::onEnterTransitionDidFinish()
{
    PopupBaseView::onEnterTransitionDidFinish();
    m_container->setPositionY(Director::shared()->getWinSize().height);
}

void AllianceInfoView::onExit()
{
    post(AllianceManager::helpNumChange);
    PopupBaseView::onExit();
    WorldController::getInstance()->refreshAllianceZoneFightingCount(0);
}

// Needs m_info to be set. Membership is tested first, so a player without an alliance gets false
// whatever uid the own record holds.
bool AllianceInfoView::isOwn() const
{
    return player().isInAlliance() && AllianceInfo::own().uid == m_info->uid;
}

/** The announcement. */
bool AllianceInfoView::mayEdit() const
{
    return isOwn() &&
           AllianceManager::getInstance()->checkRight(RankType::editAnnouncement, AllianceInfo::own().rank);
}

// The tile exists only while the functions are shown: showFunOrEvent empties the scroll when it
// changes to the events, and initFun makes new tiles, so the node should not be kept by the
// caller.
Node* AllianceInfoView::getGuideNode(const std::string& name)
{
    return name == "sign" ? m_funScroll->getChildByTag(functionTag + 1) : nullptr;
}

// The functions

void AllianceInfoView::initFun()
{
    // Builds the whole scroll anew, and runs on entering, on changing back from the events and
    // after an answer from the server. The old children have to go first, or rows would pile up
    // under the same tags.
    loadSheets({7, 504});
    m_funScroll->removeAllChildren();
    showHeader();
    // The content is at least high enough for the event row and seven tiles, and otherwise fills
    // the list. On the small layout with a list 681 high it becomes 765: the event row lies at
    // 681, the first tile at 596 and the last at 86.
    const float height = std::max(byScreen(765.0f, 1360.0f), std::trunc(m_funList->getContentSize().height));
    if (!m_showEvents.empty())
    {
        AllianceEventCell* newest = AllianceEventCell::create(m_showEvents.front(), nullptr);
        newest->showCell(m_showEvents.front());
        newest->setPosition(5, height - byScreen(84, 168));
        // The tag is how ccTouchEnded finds this row again to open the list of events.
        m_funScroll->addChild(newest, 0, newestTag);
    }
    addFunctions(height);
    showFromTop(m_funScroll, height);
    showFlag();
}

void AllianceInfoView::showHeader()
{
    m_nameTxt->setString(plainLine("(" + m_info->abbr + ") " + m_info->name));
    m_leaderTxt->setString(plainLine(textWithNames("115015", {m_info->leaderName})));
    m_membersTxt->setString(std::to_string(m_info->curMember) + "/" +
                            std::to_string(m_info->getSelfAllianceNum()));
    m_powerTxt->setString(CC_CMDITOAL(m_info->fightpower));
    m_language->setString(localText(m_info->language.empty() ? "115600" : m_info->language));
}

// Starts from the place of the event row and goes down one step before each tile, so that row
// keeps its own slot. The offset 84 or 168 must stay equal to the one in initFun.
void AllianceInfoView::addFunctions(float height)
{
    const int step = byScreen(85, 170);
    int tag = functionTag;
    float y = height - byScreen(84, 168);
    for (const Function& function : functions)
    {
        y -= static_cast<float>(step);
        Node* tile = AllianceFunCell::create(localText(function.name), m_info, function.icon, m_funList,
                                             function.type);
        tile->setPosition(5, y);
        m_funScroll->addChild(tile, 0, tag++);
    }
}

void AllianceInfoView::showFlag()
{
    // initFun and a change of icon both lead here, so the old flag is removed, or the new one
    // would be laid over it.
    m_allianceIcon->removeAllChildren();
    m_allianceIcon->addChild(AllianceFlagPar::create(m_info->getAllianceIcon()));
}

// The news

bool AllianceInfoView::showsEvents() const
{
    // There is no separate field for the mode: the visibility of m_bottomNode is the mode. Hiding
    // or showing that node anywhere else would change how touches and answers are handled.
    return m_bottomNode->isVisible();
}

// Visibility is changed first, since showsEvents reads it. Going to the functions draws them here,
// but going to the events only clears the tiles, and the caller has to reload the table
// afterwards.
void AllianceInfoView::showFunOrEvent(bool functions)
{
    m_btnNode->setVisible(functions);
    m_funList->setVisible(functions);
    m_bottomNode->setVisible(!functions);
    m_eventNode->setVisible(!functions);
    if (functions)
        return initFun();
    m_funScroll->removeAllChildren();
}

/** All that the player knows, the newest first. */
void AllianceInfoView::getEvents()
{
    // Sorting is needed because the map is ordered by key and not by time. It is stable, so events
    // of the same time keep the map's order between calls and do not swap rows. The announcement
    // is placed by its own time like the others.
    m_showEvents.clear();
    for (const auto& [key, event] : AllianceManager::getInstance()->eventMap)
        m_showEvents.push_back(event);
    std::ranges::stable_sort(m_showEvents, std::ranges::greater(),
                             [](const AllianceEventInfo* event) { return event->time; });
}

void AllianceInfoView::callMore()
{
    // With a total of 20 and 21 rows, known is 20 and nothing is asked. A total of 0 means not
    // told yet, so the request goes out however many rows there are.
    const int known = static_cast<int>(m_showEvents.size()) - 1; // without the announcement
    if (m_eventNum != 0 && known >= m_eventNum)
        return;
    std::string oldest = "0";
    int time = INT_MAX;
    // The search for the oldest event runs over the manager's map, since m_showEvents may still
    // hold nothing but the announcement. That one is passed over here as in the count, so its key
    // is never sent; if no other event is known, the key stays "0".
    for (const auto& [key, event] : AllianceManager::getInstance()->eventMap)
    {
        if (event->type == AllianceEventInfo::announcement || event->time > time)
            continue;
        time = event->time;
        oldest = event->eventKey;
    }
    request(this, new AllianceEventCommand(oldest)).waitOn(m_EditNode).then(&AllianceInfoView::getCallData);
}

void AllianceInfoView::getCallData(ValueDict* params)
{
    // The total is taken before the check for events, so an answer without a list still ends the
    // asking when all are known.
    m_eventNum = params->getInt("eventNum");
    const ValueArray* events = params->getArray("event");
    if (!events)
        return;
    for (ValueDict* event : recordsOf(events))
        AllianceManager::getInstance()->mergeEvent(event);
    getEvents();
    if (showsEvents())
        m_eventTable->reloadInPlace();
    else
        initFun(); // it shows the newest one
}

// The list runs from the newest to the oldest, so the row above is the next newer event. The first
// row has none and gets null.
AllianceEventInfo* AllianceInfoView::newerThan(int index) const
{
    return index > 0 ? m_showEvents[index - 1].getObject() : nullptr;
}

// Only the height of the bubble is remembered, under its text, because the room for the time
// depends on the row above and changes when events are added. For a bubble of 70 on the small
// layout the first row is 118 high, a later one 108 with the time and 78 without.
Size AllianceInfoView::sizeOfRow(int index)
{
    AllianceEventInfo* event = m_showEvents[index];
    const std::string text = AllianceEventCell::textOf(event);
    const auto [measured, isNew] = m_textHeights.try_emplace(text);
    if (isNew)
    {
        m_measureTxt->setString(text);
        measured->second = AllianceEventCell::heightOf(m_measureTxt);
    }
    int height = measured->second + 8;
    if (index == 0)
        height += byScreen(40, 80);
    else if (AllianceEventCell::hasTime(event, newerThan(index)))
        height += byScreen(30, 60);
    return Size(byScreen(640, 1536), static_cast<float>(height));
}

/** False when there is none below the finger. */
bool AllianceInfoView::tapEvent(Touch* touch)
{
    // Rows that are not on screen have no cell. The finger must also be inside m_eventNode, since
    // a cell at the edge can reach beyond the visible list.
    for (int i = 0; i < std::ssize(m_showEvents); ++i)
    {
        auto* cell = static_cast<AllianceEventCell*>(m_eventTable->shownCell(i));
        if (!cell || !cell->checkIsEventInSide(touch) || !isTouchInside(m_eventNode, touch))
            continue;
        const int type = cell->getEvent()->type;
        // News of a member who left opens nothing, and the announcement opens only for those who
        // may edit it. Such a tap still counts as handled, so true is returned either way.
        if (type != AllianceEventInfo::memberLeft && (type != AllianceEventInfo::announcement || mayEdit()))
            cell->flash(this, &AllianceInfoView::clickEventCell);
        return true;
    }
    return false;
}

/** Opens what the event is about. */
void AllianceInfoView::clickEventCell(RefObject* object)
{
    // Runs after the cell's flash, with the event that was tapped.
    const auto* event = static_cast<AllianceEventInfo*>(object);
    switch (event->type)
    {
    case AllianceEventInfo::gathererAttacked:
    case AllianceEventInfo::cityAttacked:
    {
        // Closing all popups closes this view too, so the tile is copied to a local beforehand and
        // no member is used afterwards.
        const Point tile(event->pointX, event->pointY);
        PopupViewController::getInstance()->removeAllPopupView();
        goToTile(tile);
        break;
    }
    case AllianceEventInfo::research:
        openPanel(AllianceScienceView::create());
        break;
    case AllianceEventInfo::memberJoined:
        openPanel(AllianceInfoMembersView::create(AllianceInfo::own().uid, false, 0));
        break;
    case AllianceEventInfo::announcement:
        openAnnouncement();
        break;
    case AllianceEventInfo::buildingPlaced:
    case AllianceEventInfo::buildingToPlace:
        openPanel(AllianceTerritoryView::createAtCity());
        break;
    default:
        break;
    }
}

// An own alliance without an announcement shows a default text instead, one for the leader and
// another for the other ranks. A foreign alliance shows its intro.
void AllianceInfoView::openAnnouncement()
{
    std::string text = m_info->intro;
    if (isOwn())
        text = !m_info->announce.empty()
                   ? m_info->announce
                   : localText(AllianceInfo::own().rank == AllianceInfo::leaderRank ? "115086" : "115087");
    openPopup(AllianceEditAnnounceView::create(text, mayEdit()));
}

// Touches

bool AllianceInfoView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    return true;
}

void AllianceInfoView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // The order matters: scrolling is ruled out first, then a tap on an event is handled, and what
    // follows for the functions is reached only when the events are hidden.
    if (movedY(touch) >= tapLimit || (showsEvents() && tapEvent(touch)))
        return;
    m_allianceIcon->setScale(1);
    if (showsEvents())
        return;
    // A function may have been scrolled there.
    if (isTouchInside(m_EditNode, touch) && isTouchInside(m_funScroll->getChildByTag(newestTag), touch))
    {
        SoundController::sharedSound()->playEffects("ui_confirm");
        showFunOrEvent(false);
        m_eventTable->reloadData();
        return;
    }
    openButton(touch);
}

/** They lead into the player's own alliance. */
void AllianceInfoView::openButton(Touch* touch)
{
    // A hit also plays the sound, so this is more than a test. The chain below stops at the first
    // hit, which keeps it to one sound and one panel for a tap.
    const auto isHit = [touch](Node* button)
    {
        if (!isTouchInside(button, touch))
            return false;
        SoundController::sharedSound()->playEffects("ui_confirm");
        return true;
    };
    if (isHit(m_mailSpr))
        MailController::getInstance()->openMailDialogViewFirst(localText("105564"), player().uid, "", 0);
    else if (isHit(m_inviteSpr))
        openPanel(AllianceInviteView::create(0, AllianceInviteView::invite, "", ""));
    else if (isHit(m_memberSpr))
        openPanel(AllianceInfoMembersView::create(AllianceInfo::own().uid, false, 0));
    else if (isHit(m_managerSpr))
        openPanel(AllianceFunView::create());
}

void AllianceInfoView::onArrowBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    showFunOrEvent(true);
}

void AllianceInfoView::onTipBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    CCCommonUtils::showHelpShiftFAQ("45210");
}

// What others tell

void AllianceInfoView::changeAllicaneIcon(RefObject* /*object*/)
{
    loadSheets({205, 7, 1001});
    showFlag();
}

void AllianceInfoView::updateAnnounce(RefObject* /*object*/)
{
    // The manager's entry has to be renewed before getEvents copies the map, or the list would go
    // on showing the old one.
    AllianceManager::getInstance()->addAnnounceEvent();
    getEvents();
    m_eventTable->reloadInPlace();
    const std::string line = AllianceInfo::own().announce + "  (" + localText("115181") + ")";
    ChatController::getInstance()->sendCountryChat(line.c_str(), 2, 1, "", "", nullptr);
}

void AllianceInfoView::updateAllianceEvent(RefObject* /*object*/)
{
    // A new event brings the list forward even if the player was looking at the functions. The
    // reload comes last, as showFunOrEvent does not fill the table.
    getEvents();
    showFunOrEvent(false);
    m_eventTable->reloadInPlace();
}

// Players who want to join

void AllianceInfoView::updateApplyFlag(RefObject* /*object*/)
{
    // Only the leader and the rank directly below are told of applicants. The count decides
    // whether the mark is there, but the mark itself shows "N" and not the number.
    const AllianceInfo& own = AllianceInfo::own();
    if (!isOwn() || own.rank < AllianceInfo::leaderRank - 1)
        return;
    m_applyNode->setVisible(own.applyCount > 0);
    if (own.applyCount <= 0)
        return;
    m_applyTipNum->setString("N");
    playApplyTipAnim();
}

void AllianceInfoView::playApplyTipAnim()
{
    // A notice can arrive in the middle of a bounce. Without stopping it and going back to the
    // kept place, the new one would start from wherever the node was and two could run at once.
    m_applyNode->stopAllActions();
    m_applyNode->setPosition(m_applyNodePos);
    ActionInterval* up = EaseExponentialIn::create(MoveTo::create(0.2f, m_applyNodePos + Point(0, 10)));
    ActionInterval* down = EaseExponentialIn::create(MoveTo::create(0.2f, m_applyNodePos - Point(0, 10)));
    // One bounce is four moves of 0.2 seconds, so the three take 2.4 seconds. Place then sets the
    // exact position, whatever the moves have left over.
    FiniteTimeAction* bounce =
        Sequence::create(up, up->reverse(), down, MoveTo::create(0.2f, m_applyNodePos));
    m_applyNode->runAction(Sequence::create(Repeat::create(bounce, 3), Place::create(m_applyNodePos)));
}
