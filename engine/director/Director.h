#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/base/RefObject.h"

#include <utility>

class Scene;
class View;

/** Runs the frames. One scene is run for ever. */
class Director : public RefObject
{
public:
    static Director* shared();

    void runWithScene(Scene* scene);
    Scene* getRunningScene() const { return m_scene; }

    /** Design units. */
    Size getWinSize() const;
    Point getWinCentre() const;
    Point getVisibleOrigin() const;
    Size getVisibleSize() const;

    /** The view through which frames reach the surface; null until the surface exists. */
    void setOpenGLView(View* view) { m_view = view; }
    View* getOpenGLView() const { return m_view; }
    /** Blending on, depth test off, the projection for the view; after a new surface too. */
    void setGLDefaultValues();

    /**
     * One frame: functions posted to the GL thread, per-frame calls and timers, actions, drawing, draining
     * the pool, then the end-of-frame hook. `seconds` is the time since the last frame.
     */
    void mainLoop(float seconds);
    /** One frame, with the time since the last one measured. */
    void mainLoop();
    /** Only the drawing part, into whatever target is bound. */
    void drawScene();
    using Hook = void (*)();
    /** Gives the one that it replaces. */
    Hook setEndOfFrameHook(Hook hook) { return std::exchange(m_endOfFrame, hook); }

    /** Stops timers and actions; drawing and touches go on. */
    void pause();
    void resume();
    bool isPaused() const { return m_paused; }
    /** Stops frames altogether. */
    void stopAnimation() { m_animating = false; }
    void startAnimation();
    /** Stops only the visiting of the scene graph. */
    void setVisitingScene(bool visiting) { m_visiting = visiting; }
    bool isVisitingScene() const { return m_visiting; }
    /** Whether frames reach the surface at all; switched off where time passes faster than it can be drawn.
     */
    void setDrawing(bool drawing) { m_drawing = drawing; }

    void setAnimationInterval(double seconds) { m_interval = seconds; }
    double getAnimationInterval() const { return m_interval; }
    void setDisplayStats(bool display) { m_displayStats = display; }
    bool isDisplayStats() const { return m_displayStats; }
    /** Draw calls of the last frame. */
    unsigned getDrawCalls() const;
    unsigned getTotalFrames() const { return m_frames; }
    /** Running time of the game in seconds, without pauses. */
    double getElapsedSeconds() const { return m_elapsed; }
    float getFrameRate() const { return m_frameRate; }
    float getContentScaleFactor() const { return 1; }
    /** Ends the game after this frame: the scene leaves the stage. */
    void end();
    bool hasEnded() const { return m_ended; }
    static const char* getVersion();

private:
    Director();
    void leaveStage();

    Ref<Scene> m_scene;
    View* m_view = nullptr;
    Hook m_endOfFrame = nullptr;
    double m_interval = 1.0 / 60;
    double m_elapsed = 0;
    double m_lastFrame = 0;
    float m_frameRate = 0;
    unsigned m_frames = 0;
    bool m_paused = false;
    bool m_animating = true;
    bool m_visiting = true;
    bool m_drawing = true;
    bool m_displayStats = false;
    bool m_ending = false;
    bool m_ended = false;
};
