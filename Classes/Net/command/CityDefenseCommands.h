#pragma once

#include "Net/command/CommandBase.h"

/** Repairs the city's wall. */
class AddDefenseCommand : public CommandBase
{
public:
    AddDefenseCommand();
    bool handleRecieve(ValueDict* reply) override;
};
