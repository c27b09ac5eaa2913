/*
 * Keeps two flags in GlobalData that tell whether the player is outside the game or paying, and a
 * timer that clears both through stay. Opening a store stops the timer, closing it starts the
 * timer afresh.
 */
#include "Ext/OuterPage.h"

#include "Net/NetController.h"
#include "controller/PopupViewController.h"
#include "engine/director/Scheduler.h"
#include "model/GlobalData.h"

namespace
{
bool closesPopups = false;

constexpr float wayOut = 10; // the timer stands still as soon as the game is covered

class WayOut : public RefObject
{
public:
    static WayOut* shared()
    {
        static auto* way = new WayOut;
        return way;
    }
    void begin()
    {
        // Drops a countdown that is still running, so the full ten seconds begin again.
        end();
        Scheduler::shared()->scheduleOnce(&WayOut::pass, this, wayOut);
    }
    void end() { Scheduler::shared()->unschedule(&WayOut::pass, this); }

private:
    void pass(float /*unused*/) { OuterPage::stay(); }
};
} // namespace

void OuterPage::open()
{
    GlobalData* data = GlobalData::shared();
    data->externalPageOpen = true;
    // During a payment the timer must not start, since its end would clear paymentRunning too.
    if (!data->paymentRunning)
        WayOut::shared()->begin();
}

void OuterPage::openStore()
{
    GlobalData::shared()->externalPageOpen = GlobalData::shared()->paymentRunning = true;
    WayOut::shared()->end(); // some lie within the game, which the player may leave for a code meanwhile
}

void OuterPage::closeStore()
{
    // The flags stay set until the timer runs out, so the way back still counts as coming from
    // outside.
    WayOut::shared()->begin();
}

void OuterPage::stay()
{
    GlobalData::shared()->externalPageOpen = GlobalData::shared()->paymentRunning = false;
}

void OuterPage::closePopups()
{
    closesPopups = true;
    PopupViewController::getInstance()->removeAllPopupView();
    closesPopups = false;
}

bool OuterPage::isClosingPopups()
{
    return closesPopups || NetController::shared()->getIsLogout();
}
