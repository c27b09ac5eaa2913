/*
 * Times a frame of 10,000 sprites that share one texture: moving, at rest, off screen, and with
 * the GL's work included. `Crowd` sets up the stage; its `move` advances the actions and its
 * `draw` visits the stage between the start and end of a renderer frame. A measurement picks which
 * of the two it runs.
 */
#include "Bench.h"

#include "engine/action/ActionManager.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/platform/desktop/DesktopSurface.h"

#include <GLES2/gl2.h>
#include <cstdio>
#include <vector>

namespace
{
constexpr Rect screen{0, 0, 640, 960};

/** 10,000 sprites of one sheet, each with an action of its own. */
struct Crowd
{
    explicit Crowd(const Point& corner = {0, 0})
    {
        const std::vector<uint8_t> pixels(64 * 64 * 4, 255);
        auto* sheet = new Texture();
        sheet->initWithData(pixels.data(), true, 64, 64, {64, 64});
        stage->onEnter();
        for (int i = 0; i < 10000; ++i)
        {
            Sprite* sprite = Sprite::createWithTexture(sheet, {0, 0, 16, 16});
            // x stays below 600 and y below 900, inside the screen: sprite 1000 stands at 400,
            // 100.
            sprite->setPosition(corner + Point(static_cast<float>(i % 600), static_cast<float>(i % 900)));
            sprite->setRotation(static_cast<float>(i));
            sprite->setScale(1.1f);
            sprite->runAction(RepeatForever::create(MoveBy::create(3, {10, 10})));
            stage->addChild(sprite);
        }
        // Gives back the reference from `new`; the sprites keep the sheet from here on.
        sheet->release();
    }
    // Runs before the members are destroyed, so the stage is left while the pool still keeps it.
    ~Crowd()
    {
        stage->onExit();
        stage->cleanup();
    }

    void move() { ActionManager::shared()->update(1 / 60.f); }
    void draw()
    {
        Renderer::shared()->beginFrame(screen);
        stage->visit();
        Renderer::shared()->endFrame();
    }

    // Has to stand before `stage`: members are made in this order, and `Node::create` needs the
    // pool.
    AutoreleasePool pool;
    Node* stage = Node::create();
};
} // namespace

BENCH("10,000 moving sprites, up to the GL", 15)
{
    Crowd crowd;
    measure(
        [&]
        {
            crowd.move();
            crowd.draw();
        });
}

BENCH("10,000 moving sprites, the GL included", 30)
{
    // Has to come before the crowd, whose texture needs a current context. Without one nothing is
    // measured.
    const auto surface = DesktopSurface::createOffscreen(640, 960);
    if (!surface || !surface->makeCurrent())
        return;
    Crowd crowd;
    // `glFinish` runs uncounted before each round, so no round pays for work that the one before
    // left behind.
    measure(
        [&]
        {
            crowd.move();
            crowd.draw();
            glFlush();
        },
        [] { glFinish(); });
    // One sheet should need one draw call; more of them only print a line.
    if (Renderer::shared()->getDrawCalls() != 1)
        printf("%u draw calls instead of one\n", Renderer::shared()->getDrawCalls());
}

BENCH("10,000 sprites at rest, up to the GL", 2)
{
    Crowd crowd;
    // The actions exist but never advance, as `move` is not called.
    measure([&] { crowd.draw(); });
}

BENCH("10,000 moving sprites off screen", 15)
{
    // Starts at x 1000, right of the 640 wide screen, and the actions lead further right.
    Crowd crowd({1000, 0});
    measure(
        [&]
        {
            crowd.move();
            crowd.draw();
        });
}
