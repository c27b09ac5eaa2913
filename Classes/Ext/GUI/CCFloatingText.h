#pragma once

#include "engine/base/Geometry.h"
#include "engine/draw/Sprite.h"

#include <string>

enum class FloatingTypeEnum
{
    rise = 0,
    grow = 1,
    shortRise = 2,
    fall = 3,
    borderedFall = 4,
    jump = 5
};

/** A text that rises, grows or fades and then goes. */
class CCFloatingText : public Sprite
{
public:
    static CCFloatingText* create();
    static CCFloatingText* create(const std::string& text, int fontSize);
    virtual float getDuration();
    virtual void setDuration(float seconds);
    virtual float getActionScale();
    virtual void setActionScale(float scale);
    virtual float getFadeOut();
    virtual void setFadeOut(float seconds);
    virtual float getDelay();
    virtual void setDelay(float seconds);
    virtual Point getMoveByPos();
    virtual void setMoveByPos(const Point& offset);
    virtual FloatingTypeEnum getFloatingType();
    virtual void setFloatingType(FloatingTypeEnum type);
    void setCurValueStr(const std::string& text);
    void startAnimation();
};
