#pragma once

#include "Net/command/CommandBase.h"

#include <string>

/** The dragons in training: one, or all for an empty uuid. */
class TrainDragonCommand : public CommandBase
{
public:
    explicit TrainDragonCommand(const std::string& uuid);
    bool handleRecieve(ValueDict* reply) override;

private:
    const std::string m_uuid;
};

/** The dragon that players of old get once. */
class OldUserGetDragon : public CommandBase
{
public:
    OldUserGetDragon();
    bool handleRecieve(ValueDict* reply) override;
};
