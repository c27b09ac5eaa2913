#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/draw/Sprite.h"

class CCClipNode;

/** A gleam that sweeps over a button again and again. Its place is the button's centre. */
class ButtonLightEffect : public Node
{
public:
    /** The button's size, and the seconds between two sweeps. Kind 1 is the light that keeps its own size. */
    static ButtonLightEffect* create(const Size& size, const Color3B& color = {255, 255, 255},
                                     bool playNow = true, float interval = 2, int kind = 0);
    virtual bool init(const Size& size, const Color3B& color, bool playNow, float interval, int kind);

    void playEffect();
    void loopEffect(RefObject* object);
    void stopEffect();
    void setBlendFunc(BlendFunc blend);
    virtual const Color3B& getEffColor();
    virtual void setEffColor(const Color3B& color);
    virtual const Size& getEffBound();
    virtual void setEffBound(const Size& bound);

private:
    using Node::init;

    Color3B m_color;
    Size m_bound;
    CCSafeObject<CCClipNode> m_clip;
    CCSafeObject<Sprite> m_light;
    float m_interval = 0;
    float m_sweepTime = 0;
};
