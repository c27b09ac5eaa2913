#pragma once

#include "engine/input/TouchDelegate.h"
#include "engine/node/Colored.h"

/** A node of the window's size that can take touches and keys. Its position is its lower-left corner. */
class Layer : public Node, public TouchDelegate, public KeyDelegate
{
public:
    static Layer* create();
    Layer();
    bool init() override;

    /** Joins and leaves the dispatcher with the stage; changes register anew. */
    virtual void setTouchEnabled(bool enabled);
    virtual bool isTouchEnabled() const { return m_touchEnabled; }
    virtual void setTouchPriority(int priority);
    virtual int getTouchPriority() const { return m_touchPriority; }
    /** Not virtual: subclasses may have touch modes of their own. */
    void setTouchMode(TouchMode mode);
    TouchMode getTouchMode() const { return m_touchMode; }
    virtual void setSwallowsTouches(bool swallows);
    /** What enters the dispatcher; override to enter it otherwise. */
    virtual void registerWithTouchDispatcher();

    virtual void setKeypadEnabled(bool enabled);

    void onEnter() override;
    void onExit() override;

private:
    void registerAnew();

    int m_touchPriority = 0;
    TouchMode m_touchMode = TouchMode::allAtOnce;
    bool m_touchEnabled = false;
    bool m_swallows = true;
    bool m_keypadEnabled = false;
};

/** A one-coloured rectangle. */
class LayerColor : public Colored<Layer>, public BlendProtocol
{
public:
    static LayerColor* create(const Color4B& color = {0, 0, 0, 0});
    static LayerColor* create(const Color4B& color, float width, float height);
    bool init() override;
    virtual bool initWithColor(const Color4B& color, float width, float height);
    virtual bool initWithColor(const Color4B& color); // the window's size

    void setBlendFunc(BlendFunc blend) override
    {
        m_blend = blend;
        markChanged();
    }
    BlendFunc getBlendFunc() const override { return m_blend; }
    void draw() override;

protected:
    /** Lower left, lower right, upper left, upper right. */
    virtual void cornerColors(Color4B (&corners)[4]) const;

private:
    BlendFunc m_blend;
};

/** Runs from one colour to another along a vector, (0, -1) by default: from the top down. */
class LayerGradient : public LayerColor
{
public:
    static LayerGradient* create(const Color4B& start, const Color4B& end, const Point& along = {0, -1});
    virtual bool initWithColors(const Color4B& start, const Color4B& end, const Point& along);
    void setStartColor(const Color4B& color);
    void setEndColor(const Color4B& color);
    void setVector(const Point& along);

protected:
    void cornerColors(Color4B (&corners)[4]) const override;

private:
    Color4B m_start;
    Color4B m_end;
    Point m_along{0, -1};
};
