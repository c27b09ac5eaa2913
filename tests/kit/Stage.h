/*
 * Drives the shared Director and TouchDispatcher by hand, so that a test decides when time passes
 * and where fingers are. The constructor starts the scene and the destructor ends it. A finger
 * goes through down, move and up in that order, because move and up use the touch that down has
 * stored.
 */
#pragma once

#include "engine/base/RefObject.h"
#include "engine/director/Director.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/node/Scene.h"

/** A running scene without a surface, and fingers on it in design units. */
class Stage
{
public:
    Stage()
    {
        Director::shared()->startAnimation();
        Director::shared()->runWithScene(scene);
    }
    ~Stage()
    {
        Director::shared()->end();
        Director::shared()->mainLoop(0);
    }

    void pass(float seconds)
    {
        /* Runs whole frames, so the time is rounded up: 0.02 seconds take two frames, and 0 takes
           none. */
        for (float left = seconds; left > 0; left -= frame)
            Director::shared()->mainLoop(frame);
    }

    void down(const Point& at, int id = 0)
    {
        /* The id is an index into m_touches, so it must be 0 to 3. A finger that is still down
           gives up its old touch here. */
        Touch*& touch = m_touches[id];
        if (touch)
            touch->release();
        touch = new Touch(id, at);
        TouchDispatcher::shared()->touchesBegan({touch});
    }
    void move(const Point& to, int id = 0)
    {
        m_touches[id]->moveTo(to);
        TouchDispatcher::shared()->touchesMoved({m_touches[id]});
    }
    /** Lifts the finger where it is. */
    void up(int id = 0)
    {
        TouchDispatcher::shared()->touchesEnded({m_touches[id]});
        m_touches[id]->release();
        /* Without this the next down would release the same touch again. */
        m_touches[id] = nullptr;
    }
    void tap(const Point& at)
    {
        down(at);
        up();
    }

    static constexpr float frame = 1.f / 60;
    Scene* const scene = Scene::create();

private:
    AutoreleasePool m_pool;
    Touch* m_touches[4] = {};
};
