#pragma once

#include "engine/base/RefObject.h"
#include "engine/director/Director.h"
#include "engine/draw/Renderer.h"
#include "engine/node/Scene.h"

#include <EGL/egl.h>

/** The running game of a test's fixture, for as long as this lives. */
template <class Fixture>
class Measured : public Fixture
{
public:
    using Fixture::picture;

protected:
    template <class... Args>
    explicit Measured(Args&&... args) : Fixture(std::forward<Args>(args)...)
    {
        this->SetUp();
    }
    ~Measured() override
    {
        this->TearDown();
        leaveGL(); // other measurements do without it
    }

    /** Until `makeCurrent`, the GL hears nothing of what is drawn. */
    static void leaveGL()
    {
        eglMakeCurrent(eglGetCurrentDisplay(), EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
    }

    /** As the game's own, for the time after `leaveGL`. */
    void frameUpToGL()
    {
        Director* director = Director::shared();
        director->mainLoop(1.f / 60);
        Renderer::shared()->beginFrame({director->getVisibleOrigin(), director->getVisibleSize()});
        this->scene()->visit();
        Renderer::shared()->endFrame();
    }

private:
    void TestBody() override {}

    AutoreleasePool m_pool;
};
