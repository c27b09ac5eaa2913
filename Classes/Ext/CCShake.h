#pragma once

#include "engine/action/Action.h"
#include "engine/base/Geometry.h"

/** Jitters a node round its place, from hardly at all to the full strength, and puts it back at the end. */
class CCShake : public ActionInterval
{
public:
    static CCShake* create(float duration, float strength);
    static CCShake* createWithStrength(float duration, float strengthX, float strengthY);
    bool initWithDuration(float duration, float strengthX, float strengthY);

    void startWithTarget(Node* target) override;
    void update(float share) override;
    void stop() override;
    CCShake* copy() const override { return new CCShake(*this); }

private:
    Point m_start;
    float m_strengthX = 0;
    float m_strengthY = 0;
};
