#pragma once

#include "Net/command/CommandBase.h"

/** The dragon that players of old get once. */
class OldUserGetDragon : public CommandBase
{
public:
    OldUserGetDragon();
    bool handleRecieve(ValueDict* reply) override;
};
