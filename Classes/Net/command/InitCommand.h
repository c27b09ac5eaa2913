#pragma once

#include "Net/command/CommandBase.h"

/**
 * Asks for the log-in data, for `LogInData`, which knows when they are due. In the running game one is on its
 * way at a time; before that a refused or lost one doesn't hold up the next.
 */
class InitCommand : public CommandBase
{
public:
    InitCommand();
    /** One from before may be sent again in the running game. */
    CheckType getCheckType() override;
    bool handleRecieve(ValueDict* reply) override;
};

/** The version of the player's own picture. */
class RequestPicVerCommand : public CommandBase
{
public:
    RequestPicVerCommand();

private:
    void takeAnswer(ValueDict* params) override;
};

/** Tells that the city stands. */
class LogInitEndCmd : public CommandBase
{
public:
    LogInitEndCmd();
};

/** Tells that the description of the device has changed. No reply is awaited. */
class PhoneDeviceCommand : public CommandBase
{
public:
    explicit PhoneDeviceCommand(const std::string& device);
    bool handleRecieve(ValueDict*) override { return false; }
};
