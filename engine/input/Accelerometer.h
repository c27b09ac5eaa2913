#pragma once

/** x, y and z in g. */
struct Acceleration
{
    double x = 0;
    double y = 0;
    double z = 0;
    double timestamp = 0; // seconds
};

class AccelerometerDelegate
{
public:
    virtual ~AccelerometerDelegate();
    virtual void didAccelerate(const Acceleration& /*acceleration*/) {}
};

/** Passes the shell's acceleration to one delegate, until that ends. */
class Accelerometer
{
public:
    static Accelerometer* shared();

    /** Null switches it off. */
    void setDelegate(AccelerometerDelegate* delegate);
    void setInterval(float seconds);

    /** How the shell's sensor is switched and timed. */
    using Sensor = void (*)(bool on, float interval);
    void setSensor(Sensor sensor) { m_sensor = sensor; }
    Sensor getSensor() const { return m_sensor; }
    /** From the shell, on the GL thread. */
    void accelerated(const Acceleration& acceleration);

private:
    friend class AccelerometerDelegate;
    AccelerometerDelegate* m_delegate = nullptr;
    float m_interval = 1.0f / 60;
    Sensor m_sensor = nullptr;
};
