#pragma once

#include "Net/command/CommandBase.h"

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
