#pragma once

#include "Net/command/CommandBase.h"

/** The random gift pack. */
class RandGiftInfoCommod : public CommandBase
{
public:
    RandGiftInfoCommod();
    bool handleRecieve(ValueDict* reply) override;
};
