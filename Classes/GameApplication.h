#pragma once

#include "engine/platform/Application.h"

/** Launches the game, and keeps sound, notices and marches in step with the app's way to the background and
 * back. */
class GameApplication : public Application
{
public:
    ~GameApplication() override;

    bool launchFinished() override;
    void enteredBackground() override;
    void willEnterForeground() override;
};
