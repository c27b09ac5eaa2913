/*
 * Decides which window a tapped event opens. The event's type is looked up in a table of the kinds
 * with a window of their own; what isn't found there may still lead to the score event or to a
 * tip. Rows, banners and scripted cells each have their own entry point, because they differ in
 * how they treat idle events and what lies on top.
 */
#include "view/popup/events/EventWindows.h"

#include "Ext/Everyday.h"
#include "controller/PopupViewController.h"
#include "controller/SoundController.h"
#include "engine/base/BoxedValue.h"
#include "model/ActivityEventObj.h"
#include "view/popup/CrossServiceActivity/CrossServiceActivityView.h"
#include "view/popup/alliance/AllianceActBossView.h"
#include "view/popup/events/ActivityBeginView.h"
#include "view/popup/events/ActivityListView.h"
#include "view/popup/events/ActivityTipView.h"
#include "view/popup/events/ActivityView.h"
#include "view/popup/events/AllianceActivityView.h"
#include "view/popup/events/EventParts.h"

namespace
{
// Gives the different create functions one signature with the base class as result, so the table
// can hold them as plain pointers.
template <class View>
PopupBaseView* windowOf(ActivityEventObj* event)
{
    return View::create(event);
}

/** From its banner an event's own window opens only over the list, unless the event does not run. */
enum class WhenIdle
{
    // An idle event with likeRunning still needs the list on top, with itsWindow it opens
    // anywhere, and with tip it goes to openScoreEvent, which shows the tip.
    likeRunning,
    itsWindow,
    tip
};

struct EventKind
{
    int type;
    PopupBaseView* (*create)(ActivityEventObj* event);
    WhenIdle bannerWhenIdle;
};
constexpr EventKind kinds[] = {
    {ActivityEventObj::monsterSiege, windowOf<AllianceActivityView>, WhenIdle::likeRunning},
    {ActivityEventObj::allianceBoss, windowOf<AllianceActBossView>, WhenIdle::tip},
    {ActivityEventObj::crossServerWar, windowOf<CrossServiceActivityView>, WhenIdle::itsWindow},
};

/** Null for the kinds that share a window, and for those that nobody knows. */
const EventKind* kindOf(const ActivityEventObj* event)
{
    const auto* found = std::ranges::find(kinds, event->type, &EventKind::type);
    return found == std::end(kinds) ? nullptr : found;
}

void confirmBySound()
{
    SoundController::sharedSound()->playEffects("ui_confirm");
}

bool isListOnTop()
{
    // The cast gives null for another window, and also when there is none.
    return dynamic_cast<ActivityListView*>(PopupViewController::getInstance()->getCurrentPopupView());
}

/** The score event, or what there is to know of an event that doesn't run. */
void openScoreEvent(ActivityEventObj* event)
{
    constexpr int scoreEvent = 57000;
    if (!isRunning(event))
        openPopup(ActivityTipView::create(event));
    else if (wholeOf(event->id) == scoreEvent)
        openPopup(ActivityBeginView::create());
}
} // namespace

void openFromRow(ActivityEventObj* event)
{
    // Rows open a kind's own window whether the event runs or not. Of the remaining types only
    // general ones react.
    if (const EventKind* kind = kindOf(event))
    {
        openPopup(kind->create(event));
    }
    else if (event->type == ActivityEventObj::general)
    {
        confirmBySound();
        openScoreEvent(event);
    }
}

void openFromBanner(ActivityEventObj* event)
{
    // Sounds before the test for null, so an empty banner answers the tap as well.
    confirmBySound();
    if (!event)
        return;
    const EventKind* kind = kindOf(event);
    const bool isIdle = !isRunning(event);
    // An idle alliance boss ends here with a tip. An idle cross-server war opens its window below
    // from anywhere, while a monster siege does so only over the list.
    if (!kind || (isIdle && kind->bannerWhenIdle == WhenIdle::tip))
        openScoreEvent(event);
    else if ((isIdle && kind->bannerWhenIdle == WhenIdle::itsWindow) || isListOnTop())
        openPopup(kind->create(event));
}

// Doesn't ask whether the event runs. Types other than these two give only the sound.
void openFromScripted(ActivityEventObj* event)
{
    confirmBySound();
    if (event->type == ActivityEventObj::exchangeEvent)
        openPanel(ActivityView::create(event));
    else if (event->type == ActivityEventObj::allianceBoss)
        openPopup(AllianceActBossView::create(event));
}
