#pragma once

#include "engine/draw/Sprite.h"

#include <limits>

/** What a line's width and speed say when they are not given. */
inline constexpr float lineDefault = std::numeric_limits<float>::min();

/** A stretch of a line, whose picture slides along it. It has the texture of the batch that it is drawn in.
 */
class CCLineBatchedSpriteCell : public Sprite
{
public:
    static CCLineBatchedSpriteCell* create(float speed, float halfTextureWidth, const Rect& rect);
    void setSpeed(float speed) { m_speed = speed; }

    void onEnter() override;
    void onExit() override;
    void update(float seconds) override;

private:
    Rect m_fullRect;
    float m_speed = lineDefault;
    float m_halfTextureWidth = 1;
    float m_progress = 0; // through the picture, 0 to 1
};

/**
 * A straight band of footprints that run from one point to another. Without a width it is as wide as its
 * picture, without a speed it stands still. Shows only in a `CCLineBatchedLayer`.
 */
class CCLineBatchedSprite : public Sprite
{
public:
    /** Null when the picture can't be loaded. */
    static CCLineBatchedSprite* create(const Point& start, const Point& end, float width, float speed);
    CCLineBatchedSprite(const Point& start, const Point& end, float width, float speed);

    using Sprite::init;
    virtual bool init(Texture* texture);
    void setColor(const Color3B& color) override;
    void changeUpdatingSpeed(float speed);

private:
    Point m_start;
    Point m_end;
    float m_width;
    float m_speed;
};
