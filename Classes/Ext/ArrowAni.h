#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/node/Node.h"

class Sprite;

/** The tutorial's arrow, bouncing beside what the player shall touch. */
class ArrowAni : public Node
{
public:
    enum FrameMode
    {
        noFrame = 0,
        rectangle = 1,
        circle = 2
    };
    enum Side
    {
        below = 1,
        above = 2,
        right = 3,
        left = 4
    };

    /** The second argument has no effect. */
    static ArrowAni* create(int frameMode, float value = 0);
    ~ArrowAni() override;
    bool init() override;

    /** `corner` is the lower left one of the target; a width or height of 0 means 100. */
    void play(const Point& corner, int width, int height, int side);
    /** The arrow stays where it is. */
    void stop();

    virtual void keyBackClicked() {}
    virtual bool isClickSwallowed() { return true; }
    virtual int getPriority() { return 0; }

private:
    explicit ArrowAni(int frameMode);

    int m_frameMode;
    int m_side = below;
    Point m_corner;
    CCSafeObject<Sprite> m_arrow;
    CCSafeObject<Node> m_frame;
};
