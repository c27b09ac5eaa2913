#pragma once

#include "Net/command/CommandBase.h"

#include <string>

/** The zombies in the city. */
class ZombiePushCommand : public OneWayCommand
{
public:
    explicit ZombiePushCommand(const std::string& zombieId);
};
