/*
 * Keeps the event lists and the contests that the server pushes, and clears them at a log-out. The
 * log-in data pass through paraseEventObj(), which sorts each event into the main or the special
 * list and orders both. Pushed contests sit in m_activities, one per kind; doWhenTimeOver()
 * removes those that have ended and sets a timer for the next end. Listeners learn of added and
 * removed contests by a notice. Lookups go through listedEvents(), which copes with a list that
 * does not exist yet.
 */
#include "controller/ActivityController.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Net/command/EventCommands.h"
#include "controller/LocalController.h"
#include "controller/PortActController.h"
#include "engine/director/Scheduler.h"
#include "model/GlobalData.h"
#include "model/ServerDay.h"
#include "view/popup/events/ActivityExcNewView.h"
#include "view/popup/events/ActivityListView.h"

#include <algorithm>
#include <climits>
#include <ctime>

namespace
{
// Creates the list at first use and later empties the same object, so callers may use it without a
// null check afterwards.
void emptyList(CCSafeObject<ValueArray>& list)
{
    if (!list)
        list = ValueArray::create();
    list->clear();
}

// A null list gives no events, and entries of another type are passed over.
std::vector<ActivityEventObj*> eventsIn(const ValueArray* list)
{
    std::vector<ActivityEventObj*> events;
    for (int i = 0; list && i < list->count(); ++i)
        if (auto* event = dynamic_cast<ActivityEventObj*>(list->get(i)))
            events.push_back(event);
    return events;
}

/** Equal events keep their order. */
template <class Order, class Key>
void sortEvents(ValueArray* list, Order order, Key key)
{
    if (!list)
        return;
    // The vector holds bare pointers, so this copy has to outlast the clearing and refilling
    // below; otherwise clear() could free the events about to be added again.
    const ValueArray keptAlive = *list;
    std::vector<ActivityEventObj*> events = eventsIn(list);
    std::ranges::stable_sort(events, order, key);
    list->clear();
    for (ActivityEventObj* event : events)
        list->add(event);
}
} // namespace

ActivityController* ActivityController::getInstance()
{
    // Created at the first call and not deleted, so it outlasts each log-out; forgetAccount() has
    // to clear what belongs to a player.
    static auto* instance = new ActivityController();
    return instance;
}

ActivityController::ActivityController()
{
    initCatalog();
}

ActivityController::~ActivityController()
{
    CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(this, PortActController::dataInit);
}

void ActivityController::forgetAccount()
{
    m_currentEvent.reset();
    // A null list empties both event lists and the exchange maps.
    paraseEventObj(nullptr);
    m_activities.clear();
    // The contests are gone, so the timer for their next end has nothing left to watch.
    Scheduler::shared()->unschedule(&ActivityController::doWhenTimeOver, this);

    m_monsterSiege = AllianceActivityInfo();
    emptyList(m_siegeAllianceRewards);
    emptyList(m_siegeGoalRewards);
    emptyList(m_siegeMemberRewards);
    emptyList(m_mineFriends);

    m_dragonBattleState = m_teamApplyState = 0;
    m_fightBeginTime = m_applyEndTime = 0;
    m_dragonEnemy = nullptr;

    forgetTrial();

    // An order to leave that is still open would lead the next account to this one's home.
    m_ckfLeaveData = nullptr;
    m_ckfNeedLeave = 0;
    m_ckfUserScore = m_ckfKingdomScore = 0;
    m_ckfUserRank = m_ckfKingdomRank = 0;
    m_ckfProtectTime = 0;
}

bool ActivityController::checkIsToday(long time)
{
    return isToday(static_cast<double>(time));
}

// The event list

void ActivityController::paraseEventObj(ValueArray* events)
{
    // The old lists go even when no new ones come, so a null argument works as a reset. It also
    // guarantees that m_eventList exists for the count() below.
    emptyList(m_eventList);
    emptyList(m_specialList);
    m_exchangeRefreshInfos.clear();
    m_exchangeLevels.clear();
    if (!events)
        return;
    for (ValueDict* entry : recordsOf(events))
    {
        ActivityEventObj* event = ActivityEventObj::create();
        event->parse(entry);
        // Taken before the event is added, this is its place among the kept ones: the first gets
        // 0, the third 2. Sorting moves the events about, so the number is needed to restore the
        // server's order within a group.
        event->serverOrder = m_eventList->count();
        switch (event->type)
        {
        case ActivityEventObj::general:
        case ActivityEventObj::monsterSiege:
        case ActivityEventObj::allianceBoss:
            m_eventList->add(event);
            break;
        case ActivityEventObj::special:
            m_specialList->add(event);
            break;
        case ActivityEventObj::exchangeEvent:
            // Kind "2" also gets an empty refresh record, which marks it for
            // createRwdViewByActId(). Exchange events of other kinds than "0" and "2" are not
            // listed.
            if (event->exchange == "0" || event->exchange == "2")
                m_eventList->add(event);
            if (event->exchange == "2")
                m_exchangeRefreshInfos[event->id] = {};
            break;
        case ActivityEventObj::crossServerWar:
            entry->read("firstEnter", GlobalData::shared()->crossFightFirstEnter);
            m_eventList->add(event);
            break;
        default:
            break;
        }
    }
    sortSpeActivityArr();
    sortActivityArr();
}

void ActivityController::sortSpeActivityArr()
{
    sortEvents(m_specialList, std::greater(), &ActivityEventObj::sort);
}

void ActivityController::sortActivityArr()
{
    // The order of these values is the order on screen, since they form the first part of the sort
    // key.
    enum Group
    {
        running,
        upcoming,
        ended
    };
    // Read once, so that all events are judged by the same moment and the order stays consistent
    // during the sort.
    const int now = worldTime();
    sortEvents(m_eventList, std::less(),
               [now](const ActivityEventObj* event)
               {
                   const Group begun = event->endTime < now ? ended : running;
                   // Pairs compare by group, then by server order. At time 100, events running
                   // 120–200, 50–90 and 50–150, in that server order, come out as third, first,
                   // second. An event that ends at exactly 100 still counts as running.
                   return std::pair(event->startTime > now ? upcoming : begun, event->serverOrder);
               });
}

std::vector<ActivityEventObj*> ActivityController::listedEvents() const
{
    return eventsIn(m_eventList);
}

ActivityEventObj* ActivityController::getActObj(const std::string& id)
{
    for (ActivityEventObj* event : listedEvents())
        if (event->id == id)
            return event;
    return nullptr;
}

bool ActivityController::isHasAct(const std::string& id)
{
    return getActObj(id) != nullptr;
}

bool ActivityController::checkHaveDragonActivity()
{
    return std::ranges::any_of(listedEvents(), [](const ActivityEventObj* event)
                               { return event->type == ActivityEventObj::dragonEvent; });
}

void ActivityController::createRwdViewByActId(const std::string& id)
{
    // Only events with a refresh record go on, which spares the search for others. The loop checks
    // type and kind again, as the record is found by id alone.
    if (!m_exchangeRefreshInfos.contains(id))
        return;
    for (ActivityEventObj* event : listedEvents())
    {
        if (event->id == id && event->exchange == "2" && event->type == ActivityEventObj::exchangeEvent)
        {
            openPopup(ActivityExcNewView::create(event));
            return;
        }
    }
}

std::string ActivityController::getActivityInfo()
{
    const std::vector<ActivityEventObj*> events = listedEvents();
    // An empty list must leave here, since the draw below needs at least one event to index.
    if (events.empty())
        return "";
    const ActivityEventObj* event = events[GlobalData::shared()->getRand(0, static_cast<int>(events.size()))];
    const int now = worldTime();
    if (event->type == ActivityEventObj::boardOnly)
        return localText("133232");
    // The text shows the time left to the start, or, once running, to the end: with 60 seconds to
    // go, CC_SECTOA gets 60. An ended event gives an empty text.
    if (now < event->startTime)
        return localText("133001", {event->name, CC_SECTOA(event->startTime - now)});
    if (now < event->endTime)
        return localText("133002", {event->name, CC_SECTOA(event->endTime - now)});
    return "";
}

void ActivityController::openActivityView()
{
    openPanel(ActivityListView::create());
}

// The score event

void ActivityController::updateCurrentEvent(ValueDict* scoreAct)
{
    m_currentEvent.parse(scoreAct);
}

void ActivityController::loginEventData()
{
    rewardRecordHandle();
    const ValueArray* rankRewards = m_currentEvent.getRankReward();
    // Asks the server only when the rank rewards are missing, so coming back to the city does not
    // repeat the request.
    if (!rankRewards || rankRewards->count() == 0)
        (new ActivityEventCommand())->sendAndRelease();
}

// Pushed contests

void ActivityController::addActivity(ValueArray* activities)
{
    for (ValueDict* activity : recordsOf(activities))
        addActivity(activity);
}

void ActivityController::addActivity(ValueDict* activity)
{
    ActivityInfo* record = ActivityInfo::create();
    record->parse(activity);
    // A contest already over is dropped without a notice and leaves an earlier one of its kind in
    // place.
    if (record->endTime < worldTime())
        return;
    // One contest per kind: a new one replaces the old. The timer must then be set anew, as the
    // new end may be earlier than the one it waits for.
    m_activities[record->kind] = record;
    doWhenTimeOver(0);
    post(activityNumChange);
}

void ActivityController::removeActivity(ActivityInfo* activity)
{
    if (!activity)
        return;
    // Erases by kind, not by object, so whatever is stored under that kind goes. The caller must
    // hold its own reference if it uses the activity afterwards.
    removeActivity(activity->kind);
    post(activityNumChange);
}

void ActivityController::removeActivity(int kind)
{
    m_activities.erase(kind);
}

bool ActivityController::hasActivity(int kind)
{
    const auto found = m_activities.find(kind);
    // A contest past its end counts as absent even before the timer has removed it.
    return found != m_activities.end() && !isActivityTimeOver(found->second);
}

bool ActivityController::isActivityTimeOver(ActivityInfo* activity)
{
    return !activity || worldTime() >= activity->endTime;
}

void ActivityController::doWhenTimeOver(float /*unused*/)
{
    // Collected first, because erasing inside the loop would invalidate the map's iterator. The
    // safe references keep each activity alive while removeActivity() takes it from the map.
    std::vector<CCSafeObject<ActivityInfo>> over;
    int nextEnd = INT_MAX;
    for (const auto& [kind, activity] : m_activities)
    {
        if (isActivityTimeOver(activity))
            over.push_back(activity);
        else
            nextEnd = std::min(nextEnd, activity->endTime);
    }
    for (ActivityInfo* activity : over)
        removeActivity(activity);

    // Dropping the old timers first leaves one at most. This covers all timers of this object, so
    // another one set on it would be lost here too.
    Scheduler::shared()->unscheduleAll(this);
    // With ends at 500 and 800 and the time at 450, the wait is 50. Without contests nextEnd is
    // still INT_MAX, so the check for an empty map keeps a pointless timer from being set.
    const int wait = nextEnd - worldTime();
    if (!m_activities.empty() && wait >= 1)
        Scheduler::shared()->schedule(&ActivityController::doWhenTimeOver, this, 1, 1,
                                      static_cast<float>(wait));
}

void ActivityController::updateCurrentScore(int kind, int score)
{
    const auto found = m_activities.find(kind);
    // A score for a kind that is not held is ignored, without a notice.
    if (found == m_activities.end())
        return;
    found->second->score = score;
    post("activityScoreChange");
}
