#pragma once

#include "Net/command/CommandBase.h"

/** Which status items the player sees. */
class ShowStatusItemCommand : public CommandBase
{
public:
    ShowStatusItemCommand();
    bool handleRecieve(ValueDict* reply) override;
};
