/*
 * Actions that change a node over a given time: its place, scale, turn, opacity, colour,
 * visibility or highlight. Constructors store the duration and the goal but see no node, so
 * whatever depends on the node has to be taken in startWithTarget, before update is given a share
 * of the way. Some classes with a fixed goal reuse the update of a relative one and fill in its
 * way at the start. The relative ones declare a reverse of their own, which those derived from
 * them with a fixed goal step past.
 */
#pragma once

#include "engine/action/Action.h"
#include "engine/base/Geometry.h"

class ColorProtocol;

/** Waits. */
class DelayTime : public ActionInterval
{
public:
    static DelayTime* create(float duration);
    using ActionInterval::ActionInterval;
    DelayTime* copy() const override { return new DelayTime(*this); }
};

class MoveBy : public ActionInterval
{
public:
    static MoveBy* create(float duration, const Point& way);
    MoveBy(float duration, const Point& way) : ActionInterval(duration), m_way(way) {}
    void startWithTarget(Node* target) override;
    void update(float share) override;
    /* Takes m_start along too, so a copy of a running move holds the old start until it is started
       itself. */
    MoveBy* copy() const override { return new MoveBy(*this); }
    ActionInterval* reverse() const override;

protected:
    Point m_start;
    Point m_way;
};

/* Passes an empty way to MoveBy, as the distance depends on where the node is when the action
   starts. */
class MoveTo : public MoveBy
{
public:
    static MoveTo* create(float duration, const Point& position);
    MoveTo(float duration, const Point& position) : MoveBy(duration, {}), m_end(position) {}
    void startWithTarget(Node* target) override;
    void update(float share) override;
    MoveTo* copy() const override { return new MoveTo(*this); }
    /* Goes past MoveBy::reverse, which is meant for a way the caller chose. Here the way is still
       empty after construction, so there is nothing to turn round. */
    ActionInterval* reverse() const override { return ActionInterval::reverse(); }

private:
    Point m_end;
};

/** Hops along an arc on the way, `jumps` times. */
class JumpBy : public ActionInterval
{
public:
    static JumpBy* create(float duration, const Point& way, float height, int jumps);
    JumpBy(float duration, const Point& way, float height, int jumps)
        : ActionInterval(duration), m_way(way), m_height(height), m_jumps(jumps)
    {
    }
    void startWithTarget(Node* target) override;
    void update(float share) override;
    JumpBy* copy() const override { return new JumpBy(*this); }
    ActionInterval* reverse() const override;

protected:
    Point m_start;
    Point m_way;
    float m_height;
    int m_jumps;
};

/* Has no update, so JumpBy's moves the node, and that can't see m_end, which is private here. The
   goal takes effect only through startWithTarget, which has to turn it into m_way. */
class JumpTo : public JumpBy
{
public:
    static JumpTo* create(float duration, const Point& position, float height, int jumps);
    JumpTo(float duration, const Point& position, float height, int jumps)
        : JumpBy(duration, {}, height, jumps), m_end(position)
    {
    }
    void startWithTarget(Node* target) override;
    /* Needed although JumpBy has one: the inherited copy would make a plain JumpBy and lose m_end. */
    JumpTo* copy() const override { return new JumpTo(*this); }
    ActionInterval* reverse() const override { return ActionInterval::reverse(); }

private:
    Point m_end;
};

/** Two control points and the end of a cubic curve that begins at the node; all in the parent's space. */
struct BezierPoints
{
    Point control1;
    Point control2;
    Point end;
};

/* The curve's first point, m_start, is kept apart from the three given ones, since it is known
   only once there is a node. */
class BezierTo : public ActionInterval
{
public:
    static BezierTo* create(float duration, const BezierPoints& points);
    BezierTo(float duration, const BezierPoints& points) : ActionInterval(duration), m_points(points) {}
    void startWithTarget(Node* target) override;
    void update(float share) override;
    BezierTo* copy() const override { return new BezierTo(*this); }

private:
    Point m_start;
    BezierPoints m_points;
};

/** Reads and sets the x and y scale apart, as some nodes give them a meaning of their own. */
class ScaleTo : public ActionInterval
{
public:
    static ScaleTo* create(float duration, float scale);
    static ScaleTo* create(float duration, float scaleX, float scaleY);
    ScaleTo(float duration, float scaleX, float scaleY)
        : ActionInterval(duration), m_endX(scaleX), m_endY(scaleY)
    {
    }
    void startWithTarget(Node* target) override;
    void update(float share) override;
    ScaleTo* copy() const override { return new ScaleTo(*this); }

protected:
    float m_startX = 1;
    float m_startY = 1;
    float m_endX;
    float m_endY;
};

/** Multiplies the scale. */
class ScaleBy : public ScaleTo
{
public:
    static ScaleBy* create(float duration, float factor);
    static ScaleBy* create(float duration, float factorX, float factorY);
    /* The factors go to ScaleTo as its end only to fill that field. The real end needs the node's
       scale: with a factor of 2, a node at 1.5 has to end at 3, not at 2. */
    ScaleBy(float duration, float factorX, float factorY)
        : ScaleTo(duration, factorX, factorY), m_factorX(factorX), m_factorY(factorY)
    {
    }
    /* Has to set m_endX and m_endY, as ScaleTo::update can't see the factors. */
    void startWithTarget(Node* target) override;
    ScaleBy* copy() const override { return new ScaleBy(*this); }
    ActionInterval* reverse() const override;

private:
    float m_factorX;
    float m_factorY;
};

/** Degrees, clockwise. */
class RotateBy : public ActionInterval
{
public:
    static RotateBy* create(float duration, float degrees);
    RotateBy(float duration, float degrees) : ActionInterval(duration), m_way(degrees) {}
    void startWithTarget(Node* target) override;
    void update(float share) override;
    RotateBy* copy() const override { return new RotateBy(*this); }
    ActionInterval* reverse() const override;

protected:
    float m_start = 0;
    float m_way;
};

/**
 * Takes the start angle modulo 360 and, when the way is longer than half a turn, makes it one turn shorter,
 * once: to 720 degrees is one full turn on every repeat, to 4320 eleven.
 */
class RotateTo : public RotateBy
{
public:
    static RotateTo* create(float duration, float degrees);
    RotateTo(float duration, float degrees) : RotateBy(duration, 0), m_end(degrees) {}
    /* Has to set the inherited m_way, as RotateBy::update knows nothing of m_end. From 0 to 4320
       the way is 4320, more than 180, and loses one turn: 3960 degrees are left, eleven turns. */
    void startWithTarget(Node* target) override;
    RotateTo* copy() const override { return new RotateTo(*this); }
    ActionInterval* reverse() const override { return ActionInterval::reverse(); }

private:
    float m_end;
};

/** From what the node shows to an opacity; nodes without opacity just wait. */
class FadeTo : public ActionInterval
{
public:
    static FadeTo* create(float duration, uint8_t opacity);
    FadeTo(float duration, uint8_t opacity) : ActionInterval(duration), m_end(opacity) {}
    void startWithTarget(Node* target) override;
    void update(float share) override;
    FadeTo* copy() const override { return new FadeTo(*this); }

protected:
    /* Not owned; null for a node without opacity, which update has to allow for. */
    ColorProtocol* m_colored = nullptr;
    uint8_t m_start = 0;

private:
    uint8_t m_end;
};

/** Always from 0, whatever the node shows, to 255. */
class FadeIn : public FadeTo
{
public:
    static FadeIn* create(float duration);
    explicit FadeIn(float duration) : FadeTo(duration, 255) {}
    /* Needed for the start value alone: m_start has to become 0 here. The goal of 255 is set by
       the constructor, and FadeTo::update does the rest. */
    void startWithTarget(Node* target) override;
    FadeIn* copy() const override { return new FadeIn(*this); }
    ActionInterval* reverse() const override;
};

/* Unlike FadeIn it keeps FadeTo's start, so a node at 100 fades from 100 to 0 without a jump to
   255 first. */
class FadeOut : public FadeTo
{
public:
    static FadeOut* create(float duration);
    explicit FadeOut(float duration) : FadeTo(duration, 0) {}
    FadeOut* copy() const override { return new FadeOut(*this); }
    ActionInterval* reverse() const override;
};

class TintTo : public ActionInterval
{
public:
    static TintTo* create(float duration, const Color3B& color);
    static TintTo* create(float duration, uint8_t red, uint8_t green, uint8_t blue);
    TintTo(float duration, const Color3B& color) : ActionInterval(duration), m_end(color) {}
    void startWithTarget(Node* target) override;
    void update(float share) override;
    TintTo* copy() const override { return new TintTo(*this); }

private:
    ColorProtocol* m_colored = nullptr;
    Color3B m_start;
    Color3B m_end;
};

/** Hides and shows the node; ends as it began. */
class Blink : public ActionInterval
{
public:
    static Blink* create(float duration, int times);
    Blink(float duration, int times) : ActionInterval(duration), m_times(times) {}
    void startWithTarget(Node* target) override;
    void update(float share) override;
    Blink* copy() const override { return new Blink(*this); }
    ActionInterval* reverse() const override;

private:
    int m_times;
    /* The visibility to put back at the end; the value true counts only until a start looks at the
       node. */
    bool m_wasVisible = true;
};

/** Brightens a sprite for its time and leaves it so: in a series with the other one it pulses. */
class HighlightIn : public ActionInterval
{
public:
    static HighlightIn* create(float duration);
    using ActionInterval::ActionInterval;
    /* The whole effect happens here: there is no update in this class, so the duration merely
       holds back what follows in a series. */
    void startWithTarget(Node* target) override;
    HighlightIn* copy() const override { return new HighlightIn(*this); }
    ActionInterval* reverse() const override;
};

class HighlightOut : public ActionInterval
{
public:
    static HighlightOut* create(float duration);
    using ActionInterval::ActionInterval;
    void startWithTarget(Node* target) override;
    HighlightOut* copy() const override { return new HighlightOut(*this); }
    ActionInterval* reverse() const override;
};
