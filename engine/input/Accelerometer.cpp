/*
 * Passes the shell's acceleration to at most one delegate and switches the shell's sensor on or
 * off as that delegate comes and goes.
 */
#include "engine/input/Accelerometer.h"

#include "engine/base/RefObject.h"

AccelerometerDelegate::~AccelerometerDelegate()
{
    if (Accelerometer::shared()->m_delegate == this)
        Accelerometer::shared()->setDelegate(nullptr);
}

Accelerometer* Accelerometer::shared()
{
    static auto* made = new Accelerometer;
    return made;
}

void Accelerometer::setDelegate(AccelerometerDelegate* delegate)
{
    m_delegate = delegate;
    // The pointer serves as the switch: null is off.
    if (m_sensor)
        m_sensor(delegate, m_interval);
}

void Accelerometer::setInterval(float seconds)
{
    m_interval = seconds;
    // Without a delegate the interval is only stored; the next setDelegate passes it on.
    if (m_sensor && m_delegate)
        m_sensor(true, m_interval);
}

void Accelerometer::accelerated(const Acceleration& acceleration)
{
    if (!m_delegate)
        return;
    // The delegate may drop the last reference to itself in the call.
    const KeepAlive kept(dynamic_cast<RefObject*>(m_delegate));
    m_delegate->didAccelerate(acceleration);
}
