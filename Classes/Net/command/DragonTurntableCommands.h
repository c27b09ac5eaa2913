#pragma once

#include "Net/command/CommandBase.h"

#include <string>

/** How a dragon's wheel stands. */
class DragonTurntableCommand : public CommandBase
{
public:
    explicit DragonTurntableCommand(const std::string& uuid);
    bool handleRecieve(ValueDict* reply) override;
};
