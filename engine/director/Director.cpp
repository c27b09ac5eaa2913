/*
 * Drives the game frame by frame and owns the running scene. mainLoop holds the game lock while it
 * runs posted functions, timers and actions, draws, and empties the pool. Requests such as pause
 * and end just set flags, which the loop reads at its fixed places.
 */
#include "engine/director/Director.h"

#include "engine/action/ActionManager.h"
#include "engine/base/Clock.h"
#include "engine/base/GLThread.h"
#include "engine/director/Scheduler.h"
#include "engine/draw/Renderer.h"
#include "engine/node/Scene.h"
#include "engine/platform/View.h"

#include <GLES2/gl2.h>
#include <mutex>

Director::Director() = default;

Director* Director::shared()
{
    static auto* made = new Director;
    return made;
}

void Director::runWithScene(Scene* scene)
{
    if (!scene || scene == m_scene)
        return;
    // Leaving the old scene may release the last other reference to the new one.
    const KeepAlive keepScene(scene);
    leaveStage();
    m_scene = scene;
    m_ending = m_ended = false;
    m_scene->onEnter();
    m_scene->onEnterTransitionDidFinish();
}

void Director::leaveStage()
{
    // The member is already null while the scene says goodbye, so its callbacks see no running
    // scene; the local reference keeps it alive until cleanup is done.
    const Ref<Scene> scene = std::exchange(m_scene, nullptr);
    if (!scene)
        return;
    scene->onExitTransitionDidStart();
    scene->onExit();
    scene->cleanup();
}

Size Director::getWinSize() const
{
    return View::shared()->getDesignSize();
}

Point Director::getWinCentre() const
{
    const Size window = getWinSize();
    return {window.width / 2, window.height / 2};
}

Point Director::getVisibleOrigin() const
{
    return View::shared()->getVisibleOrigin();
}

Size Director::getVisibleSize() const
{
    return View::shared()->getVisibleSize();
}

void Director::setGLDefaultValues()
{
    if (!Renderer::hasContext())
        return;
    // The plain GL calls below bypass the renderer, so it is told first.
    Renderer::shared()->invalidateState();
    glEnable(GL_BLEND);
    glDisable(GL_DEPTH_TEST);
    glClearColor(0, 0, 0, 1);
}

void Director::mainLoop()
{
    const double now = Clock::running();
    // The first frame, and the first after a stop, takes no time.
    const double seconds = m_lastFrame > 0 ? now - m_lastFrame : 0;
    m_lastFrame = now;
    mainLoop(static_cast<float>(seconds));
}

void Director::mainLoop(float seconds)
{
    const std::lock_guard guard(GLThread::gameLock());
    // While frames are stopped, posted functions wait too; a pause does not hold them back.
    if (!m_animating)
        return;
    GLThread::drain();
    if (!m_paused)
    {
        m_elapsed += seconds;
        Scheduler::shared()->tick(seconds);
        ActionManager::shared()->update(seconds);
    }
    // The first measured frame sets the rate, later ones move it by a tenth of the difference: at
    // 60, a frame of 0.05 s (20 a second) gives 56. Zero seconds would divide by zero.
    if (seconds > 0)
        m_frameRate += (1 / seconds - m_frameRate) * (m_frameRate > 0 ? 0.1f : 1);
    ++m_frames;
    if (m_view && m_drawing && Renderer::hasContext())
        drawScene();
    AutoreleasePool::current().drain();
    if (m_ending)
    {
        // Set before the scene leaves, so its exit callbacks already see the end. The second drain
        // frees what they put into the pool.
        m_ended = true;
        leaveStage();
        AutoreleasePool::current().drain();
    }
    if (m_endOfFrame)
        m_endOfFrame();
}

void Director::drawScene()
{
    const Size frame = View::shared()->getFrameSize();
    glViewport(0, 0, static_cast<int>(frame.width), static_cast<int>(frame.height));
    glClear(GL_COLOR_BUFFER_BIT);
    Renderer::shared()->beginFrame({getVisibleOrigin(), getVisibleSize()});
    if (m_scene && m_visiting)
        m_scene->visit();
    Renderer::shared()->endFrame();
}

void Director::pause()
{
    m_paused = true;
}

void Director::resume()
{
    m_paused = false;
}

void Director::startAnimation()
{
    // Calling this while frames run must not clear the time, or the next frame would count as zero
    // seconds.
    if (!m_animating)
        m_lastFrame = 0;
    m_animating = true;
}

unsigned Director::getDrawCalls() const
{
    return Renderer::hasContext() ? Renderer::shared()->getDrawCalls() : 0;
}
void Director::end()
{
    // Just a flag, so a scene may call this from its own update without being torn down in the
    // middle of it.
    m_ending = true;
}

const char* Director::getVersion()
{
    return "1.0";
}
