/*
 * An interval action that holds both ends of a count and derives the number from the share alone,
 * so it keeps no progress of its own.
 */
#pragma once

#include "engine/action/Action.h"

/** Counts a label's number up or down by whole units. */
class QBActionNumberEffect : public ActionInterval
{
public:
    static QBActionNumberEffect* create(float duration, int from, int to);
    QBActionNumberEffect(float duration, int from, int to) : ActionInterval(duration), m_from(from), m_to(to)
    {
    }
    void update(float share) override;
    QBActionNumberEffect* copy() const override { return new QBActionNumberEffect(*this); }
    /* A new action over the same duration, with the ends swapped. */
    ActionInterval* reverse() const override { return create(getDuration(), m_to, m_from); }

private:
    int m_from;
    int m_to;
};
