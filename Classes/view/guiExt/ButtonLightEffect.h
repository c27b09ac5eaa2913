#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/Geometry.h"
#include "engine/node/Node.h"

class Sprite;

/** A gleam that sweeps over a button again and again. Its place is the button's centre. */
class ButtonLightEffect : public Node
{
public:
    /**
     * The button's size, and the seconds between two sweeps. Without `playNow` the first one comes after that
     * time, or by `playEffect` when it is 0. Kind 1 is a light that keeps its own size.
     */
    static ButtonLightEffect* create(const Size& size, const Color3B& color = {255, 255, 255},
                                     bool playNow = true, float interval = 2, int kind = 0);
    virtual bool init(const Size& size, const Color3B& color, bool playNow, float interval, int kind);

    /** Goes on from where the light is. */
    void playEffect();
    void loopEffect(RefObject* object);
    /** The light stays where it is. */
    void stopEffect();

    void setBlendFunc(BlendFunc blend);
    virtual const Color3B& getEffColor() { return m_color; }
    virtual void setEffColor(const Color3B& color);
    /** What the light sweeps over; a new one counts from the next sweep on. */
    virtual const Size& getEffBound() { return m_bound; }
    virtual void setEffBound(const Size& bound) { m_bound = bound; }

private:
    Color3B m_color;
    Size m_bound;
    CCSafeObject<Sprite> m_light;
    float m_interval = 0;
    float m_sweepTime = 0;
};
