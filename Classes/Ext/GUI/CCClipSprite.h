#pragma once

#include "engine/action/Action.h"
#include "engine/draw/Sprite.h"

/** The side that stays visible. */
enum class ClipProgressDirection : int
{
    all = 0,
    left = 1,
    right = -1,
    bottom = 2,
    top = -2
};

/** Shows a part of its picture, as a share of the width or the height. */
class CCClipSprite : public Sprite
{
public:
    /** Null without a frame. */
    static CCClipSprite* createWithSpriteFrame(SpriteFrame* frame);

    virtual ClipProgressDirection getProgressDirection() { return m_direction; }
    virtual void setProgressDirection(ClipProgressDirection direction) { m_direction = direction; }
    /** For left and right. */
    virtual float getProgressX() { return m_progressX; }
    virtual void setProgressX(float share) { m_progressX = share; }
    /** For bottom and top. */
    virtual float getProgressY() { return m_progressY; }
    virtual void setProgressY(float share) { m_progressY = share; }

    void visit() override;

private:
    Rect visiblePart() const;

    ClipProgressDirection m_direction = ClipProgressDirection::all;
    float m_progressX = 0;
    float m_progressY = 0;
};

/**
 * Wipes a `CCClipSprite` in: adds the delta to what is visible. A delta of 1 starts from nothing. The reverse
 * reveals all of it from the other side.
 */
class CCProgressAppear : public ActionInterval
{
public:
    static CCProgressAppear* create(float duration, ClipProgressDirection direction, float delta);
    bool initWithDirection(float duration, ClipProgressDirection direction, float delta);

    void startWithTarget(Node* target) override;
    void update(float share) override;
    void stop() override;
    CCProgressAppear* copy() const override { return new CCProgressAppear(*this); }
    CCProgressAppear* reverse() const override;

private:
    ClipProgressDirection m_direction = ClipProgressDirection::all;
    float m_delta = 0;
    float m_startX = 0;
    float m_startY = 0;
    CCClipSprite* m_sprite = nullptr; // the target
};
