/*
 * Ties a timer to a label through its user object and its entrance and exit callbacks. `on` finds
 * or makes the countdown, clears the earlier run and starts anew, so the text and the end handler
 * must be given after it. From then on `tick` rewrites the label until nothing is left, then stops
 * the run and tells the end.
 */
#include "view/shapes/Countdown.h"

#include "Ext/CCSafeObject.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "engine/director/Scheduler.h"
#include "model/GlobalData.h"

#include <algorithm>
#include <climits>

Countdown* Countdown::of(CCLabelQJ* label)
{
    return label ? dynamic_cast<Countdown*>(label->getUserObject()) : nullptr;
}

Countdown& Countdown::on(CCLabelQJ* label, long endTime)
{
    if (!label) // missing in the layout
        label = CCLabelQJ::create();
    Countdown* countdown = of(label);
    if (!countdown)
    {
        const CCSafeObject<Countdown> made = countdown = new Countdown;
        made->release();
        made->m_label = label;
        label->setUserObject(made);
        label->whileOnStage([made] { made->resume(); }, [made] { made->pause(); });
    }
    stop(label);
    countdown->m_endTime = endTime;
    countdown->m_isCounting = true;
    countdown->resume();
    return *countdown;
}

void Countdown::stop(CCLabelQJ* label)
{
    Countdown* countdown = of(label);
    if (!countdown)
        return;
    countdown->pause();
    countdown->m_isCounting = false;
    countdown->m_textId.clear();
    countdown->m_ended = nullptr;
}

Countdown& Countdown::inText(const std::string& textId)
{
    m_textId = textId;
    show();
    return *this;
}

Countdown& Countdown::atEnd(std::function<void()> ended)
{
    m_ended = std::move(ended);
    return *this;
}

int Countdown::secondsLeft() const
{
    const long now = worldTime();
    // Clamping before the subtraction keeps the result within an int: an end at 1000 seen at 1010
    // gives 0.
    return static_cast<int>(std::clamp(m_endTime, now, now + INT_MAX) - now);
}

void Countdown::show()
{
    const int left = secondsLeft();
    m_label->setString(m_textId.empty() ? CC_SECTOA(left) : localText(m_textId, {CC_SECTOA(left)}));
}

void Countdown::resume()
{
    if (!m_isCounting)
        return;
    // Off stage only the text is set; the entrance callback comes here again to start the timer.
    if (m_label->isRunning())
        Scheduler::shared()->schedule(&Countdown::tick, this, secondsLeft() > 0 ? 1 : 0);
    show();
}

void Countdown::pause()
{
    Scheduler::shared()->unschedule(&Countdown::tick, this);
}

void Countdown::tick(float /*seconds*/)
{
    const KeepAlive keepLabel(m_label);
    show();
    if (secondsLeft() > 0 || !m_label->isRunning())
        return;
    // `stop` clears the handler, so it is copied first. It runs last because it may start a new
    // countdown on this label, which a later `stop` would wipe.
    const auto ended = m_ended;
    stop(m_label);
    if (ended)
        ended();
}
