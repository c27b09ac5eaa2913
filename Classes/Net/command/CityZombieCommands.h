#pragma once

#include "Net/command/CommandBase.h"

// The zombies in the city. An error has no notice.

/** How many walk there. */
class CityZombieInfoCommand : public CommandBase
{
public:
    CityZombieInfoCommand() : CommandBase("get.click.zombie.info", silent) {}

private:
    void take(ValueDict* params) override;
};

/** The player has killed one. */
class CityZombieClickCommand : public CommandBase
{
public:
    CityZombieClickCommand() : CommandBase("click.zombie", silent) {}

private:
    void take(ValueDict* params) override;
};
