#pragma once

#include "Net/command/CommandBase.h"

#include <string>

/** Plants dragon food; the key is the caller's. */
class PlantDragonFood : public CommandBase
{
public:
    PlantDragonFood(const std::string& uuid, int food, const std::string& key);

private:
    void take(ValueDict* params) override;
};
