#pragma once

#include "engine/base/RefObject.h"

#include <functional>
#include <string>

class CCLabelQJ;

/**
 * Keeps a label at the time that is left, as 01:02:05 and never below 0: at once, at each entrance, and every
 * second on stage.
 *
 *     Countdown::on(m_timeLabel, event.endTime).inText("105805").atEnd([this] { closeSelf(); });
 *
 * It is the label's user object and ends with it. A label has one: the next replaces it with all that was
 * said, so a reused row simply starts its own.
 */
class Countdown : public RefObject
{
public:
    /** The end is a world time, in seconds. */
    static Countdown& on(CCLabelQJ* label, long endTime);
    /** The label keeps its text, and the end is not told. */
    static void stop(CCLabelQJ* label);

    /** As {0} of that text. */
    Countdown& inText(const std::string& textId);
    /** Once, on stage, after the label shows 0. An end that has passed already is told in the next frame. */
    Countdown& atEnd(std::function<void()> ended);

private:
    static Countdown* of(CCLabelQJ* label);
    int secondsLeft() const;
    void show();
    void resume();
    void pause();
    void tick(float seconds);

    CCLabelQJ* m_label = nullptr; // it holds this
    bool m_isCounting = false;
    long m_endTime = 0;
    std::string m_textId;
    std::function<void()> m_ended;
};
