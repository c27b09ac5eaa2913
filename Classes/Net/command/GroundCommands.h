#pragma once

#include "Net/command/CityCommand.h"

#include <string>

/** Opens a zone of the city. With the gold flag gold pays for the resources that are missing. */
class TileOpenCommand : public CityCommand
{
public:
    TileOpenCommand(int zone, const std::string& command, int gold);

private:
    bool take(ValueDict* params) override;
    void giveUp() override;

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
class FunBuildMove : public CityCommand
{
public:
    FunBuildMove(int from, int to, int gold);

private:
    bool take(ValueDict* params) override;
    void giveUp() override;

    const int m_from;
    const int m_to;
    const std::string m_uuid; // of the building that moves
};

/** Unlocks a drill ground. */
class DrillsUnlockCommand : public CityCommand
{
public:
    explicit DrillsUnlockCommand(const std::string& uuid);

private:
    bool take(ValueDict* params) override;
};
