#pragma once

#include "Net/command/CommandBase.h"

#include <string>
#include <utility>
#include <vector>

class ResourceInfo;

/** Opens a zone of the city. With the gold flag gold pays for the resources that are missing. */
class TileOpenCommand : public CommandBase
{
public:
    TileOpenCommand(int zone, const std::string& command, int gold);
    /** Takes it from the player now; a refusal gives it back. */
    void pay(int ResourceInfo::*resource, int amount);
    bool handleRecieve(ValueDict* reply) override;
    void handleDouble() override;
    void handleNoReply() override;

private:
    void giveBack();

    const int m_zone;
    std::vector<std::pair<int ResourceInfo::*, int>> m_paid;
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
    bool handleRecieve(ValueDict* reply) override;
    void handleNoReply() override;

private:
    const int m_from;
    const int m_to;
};

/** Unlocks a drill ground. */
class DrillsUnlockCommand : public CommandBase
{
public:
    explicit DrillsUnlockCommand(const std::string& uuid);
    bool handleRecieve(ValueDict* reply) override;
    void handleDouble() override;

private:
    const bool m_isFree;
};
