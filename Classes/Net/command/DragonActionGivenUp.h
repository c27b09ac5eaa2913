#pragma once

#include "Net/command/CommandBase.h"

#include <string>

/** Gives up what the wheel let a dragon do. */
class DragonActionGivenUp : public CommandBase
{
public:
    explicit DragonActionGivenUp(const std::string& uuid);
    bool handleRecieve(ValueDict* reply) override;
};
