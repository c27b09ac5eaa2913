#pragma once

#include "Net/command/CommandBase.h"

#include <string>

/** The zombies in the city. */
class ZombiePushCommand : public CommandBase
{
public:
    explicit ZombiePushCommand(const std::string& zombieId);
    bool handleRecieve(ValueDict* reply) override;
};

/** Who of the alliance asks for stamina. */
class StaminaAllianceHelpShowCommand : public CommandBase
{
public:
    StaminaAllianceHelpShowCommand();
    bool handleRecieve(ValueDict* reply) override;
};

/** Whether the tax of the alliance's territory can be taken. */
class AllianceTerritoryTaxRwdCmd : public CommandBase
{
public:
    AllianceTerritoryTaxRwdCmd();
    bool handleRecieve(ValueDict* reply) override;
};

/** The alliance's zones. */
class AllianceTilesGetAllCmd : public CommandBase
{
public:
    AllianceTilesGetAllCmd();
    bool handleRecieve(ValueDict* reply) override;
};
