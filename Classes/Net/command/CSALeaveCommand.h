#pragma once

#include "Net/command/CommandBase.h"

/** Leaves the war between servers. */
class CSALeaveCommand : public CommandBase
{
public:
    CSALeaveCommand();
    bool handleRecieve(ValueDict* reply) override;
};
