/*
 * Passes the app's launch, leave and return on to the game's own subclass, and restores drawing
 * after a lost surface. Two flags filter the platform's calls: before run, pause and resume do
 * nothing, and a resume counts only after a pause.
 */
#include "engine/platform/Application.h"

#include "engine/base/Log.h"
#include "engine/director/Director.h"
#include "engine/director/NotificationCentre.h"
#include "engine/draw/GLContext.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/ShaderCache.h"
#include "engine/draw/TextureCache.h"

namespace
{
Application* current = nullptr;
}

Application* Application::shared()
{
    return current;
}

Application::Application()
{
    EXPECT_THAT_OR_LOG(!current, "a second application object replaces the first");
    current = this;
    connectShell();
}

Application::~Application()
{
    // An older object that dies late must not clear its successor.
    if (current == this)
        current = nullptr;
}

void Application::run()
{
    if (m_running)
        return;
    m_running = true;
    if (!launchFinished())
        Director::shared()->end();
}

void Application::pause()
{
    if (!m_running || m_inBackground)
        return;
    m_inBackground = true;
    enteredBackground();
}

void Application::resume()
{
    if (!m_running || !m_inBackground)
        return;
    m_inBackground = false;
    willEnterForeground();
    becameActive();
}

void Application::renewSurface()
{
    // Read before the renderer's state is renewed: a changed serial afterwards means a new
    // context, whose programs and textures must be loaded again before listeners hear of it.
    const unsigned before = GLContext::serial();
    Renderer::shared()->invalidateState();
    if (GLContext::serial() != before) // else the context has outlived its surface, and has all of it still
    {
        ShaderCache::shared()->reloadDefaultShaders();
        TextureCache::shared()->reloadAllTextures();
    }
    // What nodes draw by themselves lies in the renderer, which begins anew with its state.
    NotificationCentre::shared()->post(surfaceRenewed);
    Director::shared()->setGLDefaultValues();
}
