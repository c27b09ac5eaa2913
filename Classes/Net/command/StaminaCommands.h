#pragma once

#include "Net/command/CommandBase.h"

/** How the player can get stamina: what he may still buy, and how far the alliance's help is. */
class StaminaInfoCommand : public CommandBase
{
public:
    static constexpr const char* updateStaminaInfo = "updateStaminaInfo"; // a notice without an object

    StaminaInfoCommand() : CommandBase("stamina.info.get") {}
    bool handleRecieve(ValueDict* reply) override;
};

/** Who of the alliance asks for stamina. */
class StaminaAllianceHelpShowCommand : public CommandBase
{
public:
    StaminaAllianceHelpShowCommand();
    bool handleRecieve(ValueDict* reply) override;
};
