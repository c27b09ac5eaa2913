#pragma once

#include "Net/command/CommandBase.h"

/** Asks for the soldiers, generals and gold that a march has brought home. */
class WorldResourceUpdateCommand : public CommandBase
{
public:
    explicit WorldResourceUpdateCommand(const std::string& marchUuid);
    bool handleRecieve(ValueDict* reply) override;

private:
    std::string m_marchUuid;
};
