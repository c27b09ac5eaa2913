/*
 * Bends the progress of an action: `Ease` takes the share of time that has passed, sends it
 * through a curve and updates the inner action with the result. The curves are plain functions of
 * time and rate, and mirroring turns a slow start into a slow end, so one function serves both.
 * `EaseCurve::at()` does the calculation for `Ease` and for users of the named list alike.
 */
#include "engine/action/Easings.h"

#include <array>
#include <cmath>
#include <numbers>

namespace
{
constexpr float pi = std::numbers::pi_v<float>;

float sine(float time, float /*rate*/)
{
    return 1 - std::cos(time * pi / 2);
}

float sineBoth(float time, float /*rate*/)
{
    return (1 - std::cos(time * pi)) / 2;
}

// At time 0 this gives 2 to the power of -10, about 0.001, and not 0; `EaseCurve::at()` sets the
// ends exactly.
float exponential(float time, float /*rate*/)
{
    return std::exp2(10 * (time - 1));
}

// Both halves meet at 0.5: each has 2 to the power of 0, halved, at that time.
float exponentialBoth(float time, float /*rate*/)
{
    return time < 0.5f ? std::exp2(20 * time - 10) / 2 : 1 - std::exp2(10 - 20 * time) / 2;
}

// Negative until time is about 0.63, which is 1.70158 / 2.70158; this is the draw back.
float back(float time, float /*rate*/)
{
    constexpr float overshoot = 1.70158f; // a tenth of the way
    return time * time * ((overshoot + 1) * time - overshoot);
}

// The shift by a quarter period makes the sine -1 at time 1, so the curve ends at 1 for any period
// other than 0.
float elastic(float time, float period)
{
    return -std::exp2(10 * (time - 1)) * std::sin((time - 1 - period / 4) * 2 * pi / period);
}

float bounce(float time, float /*rate*/)
{
    // Four arcs, each half as long as the one before; the first is half an arc.
    constexpr float steepness = 7.5625f;
    // Time 0.5 falls into the second arc, which ends at 2 / 2.75: `from` is about -0.045 and the
    // result 0.015625 + 0.75 = 0.765625.
    for (const auto [end, middle, floor] :
         {std::array{1.f, 0.f, 0.f}, {2.f, 1.5f, 0.75f}, {2.5f, 2.25f, 0.9375f}})
    {
        if (time < end / 2.75f)
        {
            const float from = time - middle / 2.75f;
            return steepness * from * from + floor;
        }
    }
    const float from = time - 2.625f / 2.75f;
    return steepness * from * from + 0.984375f;
}

// With rate 2, time 0.25 gives 0.5.
float power(float time, float rate)
{
    return std::pow(time, 1 / rate);
}

Ease* make(ActionInterval* action, Ease::Curve curve, bool mirrored = false, float rate = 1)
{
    return autoreleased(new Ease(action, curve, mirrored, rate));
}
} // namespace

Ease::Ease(ActionInterval* action, Curve curve, bool mirrored, float rate)
    : m_action(action), m_curve(curve), m_rate(rate), m_mirrored(mirrored)
{
    setDuration(m_action->getDuration());
}

void Ease::startWithTarget(Node* target)
{
    ActionInterval::startWithTarget(target);
    m_action->startWithTarget(target);
}

float EaseCurve::at(float time) const
{
    if (time <= 0 || time >= 1) // exactly, whatever the curve's rounding
        return time <= 0 ? 0.f : 1.f;
    // Mirroring turns the curve by half a circle. The exponential one at time 0.9 becomes 1 minus
    // its value at 0.1, about 0.998.
    return mirrored ? 1 - curve(1 - time, rate) : curve(time, rate);
}

// `bounce` is written in its "out" form, so here the "in" entry is the mirrored one, unlike the
// other pairs.
const std::vector<EaseCurve>& EaseCurve::all()
{
    static const std::vector<EaseCurve> curves{
        {"sineIn", sine},
        {"sineOut", sine, true},
        {"sineInOut", sineBoth},
        {"exponentialIn", exponential},
        {"exponentialOut", exponential, true},
        {"exponentialInOut", exponentialBoth},
        {"backIn", back},
        {"backOut", back, true},
        {"elasticIn", elastic, false, 0.3f},
        {"elasticOut", elastic, true, 0.3f},
        {"bounceIn", bounce, true},
        {"bounceOut", bounce},
    };
    return curves;
}

void Ease::update(float share)
{
    m_action->update(EaseCurve{{}, m_curve, m_mirrored, m_rate}.at(share));
}

void Ease::stop()
{
    m_action->stop();
    ActionInterval::stop();
}

// Mirrored curve and reversed action together retrace the path: at time t the node is where the
// original was at 1 - t.
ActionInterval* Ease::reverse() const
{
    return make(static_cast<ActionInterval*>(m_action.get())->reverse(), m_curve, !m_mirrored, m_rate);
}

void Ease::setWaiting(bool waiting)
{
    m_action->setWaiting(waiting);
}

Ease* EaseSineIn::create(ActionInterval* action)
{
    return make(action, sine);
}

Ease* EaseSineOut::create(ActionInterval* action)
{
    return make(action, sine, true);
}

Ease* EaseExponentialIn::create(ActionInterval* action)
{
    return make(action, exponential);
}

Ease* EaseExponentialOut::create(ActionInterval* action)
{
    return make(action, exponential, true);
}

Ease* EaseExponentialInOut::create(ActionInterval* action)
{
    return make(action, exponentialBoth);
}

Ease* EaseBackIn::create(ActionInterval* action)
{
    return make(action, back);
}

Ease* EaseBackOut::create(ActionInterval* action)
{
    return make(action, back, true);
}

Ease* EaseElasticIn::create(ActionInterval* action, float period)
{
    return make(action, elastic, false, period);
}

Ease* EaseBounceOut::create(ActionInterval* action)
{
    return make(action, bounce);
}

Ease* EaseOut::create(ActionInterval* action, float rate)
{
    return make(action, power, false, rate);
}
