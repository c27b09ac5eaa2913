#pragma once

#include "Net/command/CommandBase.h"

#include <string>

/** The dragons in training: one, or all for an empty uuid. */
class TrainDragonCommand : public CommandBase
{
public:
    explicit TrainDragonCommand(const std::string& uuid);

private:
    void take(ValueDict* params) override;

    const std::string m_uuid;
};

/** The dragon that players of old get once. */
class OldUserGetDragon : public CommandBase
{
public:
    /** Sends it, unless this player has had an answer on this device. */
    static void askOnce();

    OldUserGetDragon();
    void handleNoReply() override;

private:
    void take(ValueDict* params) override;

    const std::string m_uid; // under which it is noted
};
