#pragma once

#include "Net/command/CommandBase.h"
#include "Net/command/PaysAhead.h"

#include <string>

/** Opens a zone of the city. With the gold flag gold pays for the resources that are missing. */
class TileOpenCommand : public CommandBase, public PaysAhead
{
public:
    TileOpenCommand(int zone, const std::string& command, int gold);
    void handleDouble() override;
    void handleNoReply() override;

private:
    void takeAnswer(ValueDict* params) override;

    const int m_zone;
};

/** Opens a hidden city. The callbacks hear only whether it went well. */
class UnlockHiddenCityCommand : public CommandBase
{
public:
    explicit UnlockHiddenCityCommand(int cityId);
    bool handleRecieve(ValueDict* reply) override;

private:
    const int m_cityId;
};

/** Moves the building of the first position to the second; one that stands there takes its place. */
class FunBuildMove : public CommandBase
{
public:
    FunBuildMove(int from, int to, int gold);
    void handleNoReply() override;

private:
    void takeAnswer(ValueDict* params) override;

    const int m_from;
    const int m_to;
};

/** Unlocks a drill ground. */
class DrillsUnlockCommand : public CommandBase
{
public:
    explicit DrillsUnlockCommand(const std::string& uuid);

private:
    void take(ValueDict* params) override;
};
