#pragma once

#include "Net/command/CommandBase.h"

/** Abandons the action that a dragon's turn of the wheel has won. */
class DragonActionGivenUp : public CommandBase
{
public:
    explicit DragonActionGivenUp(const std::string& dragonUuid);
    bool handleRecieve(ValueDict* reply) override;
};
