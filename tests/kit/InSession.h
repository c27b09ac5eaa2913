#pragma once

#include "kit/Game.h"
#include "model/GlobalData.h"

/** The game as it listens after a log-in: pushes are taken. The test plays the server. */
class InSession : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        GlobalData::shared()->pushesEnabled = true;
    }
};
