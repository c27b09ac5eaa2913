#pragma once

#include "engine/base/RefObject.h"

/**
 * The game as the platform sees it; the game derives its own. There is one, kept by the engine as long as the
 * process lives. All calls come on the GL thread.
 */
class Application : public RefObject
{
public:
    static constexpr const char* surfaceRenewed = "event_come_to_foreground"; // a notice without an object

    /** Null until the game has made its own. */
    static Application* shared();

    Application();
    ~Application() override;

    /** Reports the launch, once; later calls do nothing. */
    void run();
    /** The app left the screen, or comes back to it. A return without a leave, as at the start, means
     * nothing. */
    void pause();
    void resume();

    /** The engine is up: build the first scene. False ends the game. */
    virtual bool launchFinished() = 0;
    /** The app leaves the screen. */
    virtual void enteredBackground() = 0;
    /** Just before the app is shown again. */
    virtual void willEnterForeground() = 0;
    /** After a return. */
    virtual void becameActive() {}

    /** Makes anew what a lost surface took: GL state, programs, textures; then tells `surfaceRenewed`. */
    static void renewSurface();

private:
    /** Texts, keyboard and files reach the shell from now on. */
    static void connectShell();

    bool m_running = false;
    bool m_inBackground = false;
};
