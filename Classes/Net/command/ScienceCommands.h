#pragma once

#include "Net/command/CommandBase.h"

/** The player's and the alliance's research. */
class ScienceDataInitCommand : public CommandBase
{
public:
    ScienceDataInitCommand();
    bool handleRecieve(ValueDict* reply) override;
};
