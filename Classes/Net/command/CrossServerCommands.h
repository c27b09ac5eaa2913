#pragma once

#include "Net/command/CommandBase.h"

/** Goes on to the war's next round. */
class CKFNextRoundCommand : public CommandBase
{
public:
    CKFNextRoundCommand();
    bool handleRecieve(ValueDict* reply) override;
};

/** Leaves the war between servers. */
class CSALeaveCommand : public CommandBase
{
public:
    CSALeaveCommand();
    bool handleRecieve(ValueDict* reply) override;
};

/** The list of all kingdoms. */
class GetAllServerListCommand : public CommandBase
{
public:
    GetAllServerListCommand();
    bool handleRecieve(ValueDict* reply) override;
};
