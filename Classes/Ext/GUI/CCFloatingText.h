#pragma once

#include "engine/base/Geometry.h"
#include "engine/draw/Sprite.h"

#include <string>

class CCLabelQJ;

enum class FloatingTypeEnum
{
    rise = 0, // any other value too
    grow = 1,
    shortRise = 2,
    fall = 3,
    borderedFall = 4,
    jump = 5
};

/** A text that rises, grows or falls while it fades, and then goes. Red until it gets another colour. */
class CCFloatingText : public Sprite
{
public:
    static CCFloatingText* create();
    static CCFloatingText* create(const std::string& text, int fontSize);
    bool init() override;
    virtual bool initWithString(const std::string& text);

    // Of the first two types; the others have times of their own.
    virtual float getDuration() { return m_duration; }
    virtual void setDuration(float seconds) { m_duration = seconds; }
    virtual float getActionScale() { return m_actionScale; }
    virtual void setActionScale(float scale) { m_actionScale = scale; }
    virtual float getFadeOut() { return m_fadeOut; }
    virtual void setFadeOut(float seconds) { m_fadeOut = seconds; }
    virtual float getDelay() { return m_delay; }
    virtual void setDelay(float seconds) { m_delay = seconds; }
    virtual Point getMoveByPos() { return m_moveByPos; }
    virtual void setMoveByPos(const Point& offset) { m_moveByPos = offset; }
    virtual FloatingTypeEnum getFloatingType() { return m_floatingType; }
    virtual void setFloatingType(FloatingTypeEnum type) { m_floatingType = type; }

    void setCurValueStr(const std::string& text);
    /** Of the text; nothing before there is one. */
    void setColor(const Color3B& color) override;
    void startAnimation();

private:
    void removeObject() { removeFromParent(); }

    int m_fontSize = 32;
    CCLabelQJ* m_label = nullptr; // a child
    float m_duration = 0.5f;
    float m_actionScale = 1.8f;
    float m_fadeOut = 0.8f;
    float m_delay = 0.5f;
    Point m_moveByPos{0, 30};
    FloatingTypeEnum m_floatingType = FloatingTypeEnum::rise;
};
