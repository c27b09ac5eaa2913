#pragma once

#include "engine/base/Ref.h"
#include "engine/draw/Quad.h"
#include "engine/node/Colored.h"

class Sprite;

/** Shows a share of a sprite: a sector that grows clockwise from the top, or a bar. */
class ProgressTimer : public Colored<Node>
{
public:
    enum class Type
    {
        radial,
        bar
    };

    static ProgressTimer* create(Sprite* sprite);
    ProgressTimer();
    ~ProgressTimer() override;
    virtual bool initWithSprite(Sprite* sprite);

    /** Kept within 0 to 100. */
    virtual void setPercentage(float percentage);
    virtual float getPercentage() const { return m_percentage; }
    /** Retained; the percentage stays, the size becomes the sprite's. */
    virtual void setSprite(Sprite* sprite);
    virtual Sprite* getSprite() const { return m_sprite; }
    virtual void setType(Type type);
    virtual Type getType() const { return m_type; }
    /** Counter-clockwise, for the radial type. */
    virtual void setReverseDirection(bool reverse);
    /** The sector's centre, or where the bar grows from: (0, 0) lower left, (1, 1) upper right. */
    virtual void setMidpoint(const Point& midpoint);
    /** How much of each direction the bar's percentage covers: (1, 0) grows in width alone. */
    virtual void setBarChangeRate(const Point& rate);

    void draw() override;

protected:
    void updateColor() override;

private:
    Ref<Sprite> m_sprite;
    Type m_type = Type::radial;
    float m_percentage = 0;
    Point m_midpoint{0.5f, 0.5f};
    Point m_barChangeRate{1, 1};
    bool m_reverse = false;
};
