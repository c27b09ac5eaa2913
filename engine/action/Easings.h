#pragma once

#include "engine/action/CombinedActions.h"

#include <string_view>
#include <vector>

/** Runs an action along a curve of time. Its reverse is the reversed action on the mirrored curve. */
class Ease : public ActionInterval
{
public:
    /** From 0 to 1 over time 0 to 1; may leave that range on the way. */
    using Curve = float (*)(float time, float rate);

    Ease(ActionInterval* action, Curve curve, bool mirrored = false, float rate = 1);
    void startWithTarget(Node* target) override;
    void update(float share) override;
    void stop() override;
    Ease* copy() const override { return new Ease(*this); }
    ActionInterval* reverse() const override;
    void setWaiting(bool waiting) override;

private:
    ActionPart m_action;
    Curve m_curve;
    float m_rate;
    bool m_mirrored;
};

/** All curves by name, "sineIn" or "backOut", for what moves without being an action. */
struct EaseCurve
{
    std::string_view name;
    Ease::Curve curve;
    bool mirrored = false;
    float rate = 1;

    float at(float time) const;
    static const std::vector<EaseCurve>& all();
};

// "In" starts slowly, "out" ends slowly.
struct EaseSineIn
{
    static Ease* create(ActionInterval* action);
};
struct EaseSineOut
{
    static Ease* create(ActionInterval* action);
};
struct EaseExponentialIn
{
    static Ease* create(ActionInterval* action);
};
struct EaseExponentialOut
{
    static Ease* create(ActionInterval* action);
};
struct EaseExponentialInOut
{
    static Ease* create(ActionInterval* action);
};
/** Draws back first. */
struct EaseBackIn
{
    static Ease* create(ActionInterval* action);
};
/** Overshoots. */
struct EaseBackOut
{
    static Ease* create(ActionInterval* action);
};
struct EaseElasticIn
{
    static Ease* create(ActionInterval* action, float period = 0.3f);
};
struct EaseBounceOut
{
    static Ease* create(ActionInterval* action);
};
/** time to the power of 1 / rate: the higher the rate, the faster the start. */
struct EaseOut
{
    static Ease* create(ActionInterval* action, float rate);
};
