#pragma once

#include "Net/command/CommandBase.h"

/** The times of the world's events. */
class WorldActivityGetCommand : public CommandBase
{
public:
    WorldActivityGetCommand();
    bool handleRecieve(ValueDict* reply) override;
};
