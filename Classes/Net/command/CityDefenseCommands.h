#pragma once

#include "Net/command/CommandBase.h"

/** Repairs the city's wall. */
class AddDefenseCommand : public CommandBase
{
public:
    AddDefenseCommand();
};

/** Puts the city's fire out, for gold. */
class BuyCityDefCommand : public CommandBase
{
public:
    BuyCityDefCommand();

private:
    void take(ValueDict* params) override;
};

/** Chooses who defends the wall: "uid:0|uid:0". An `autoType` below 0 is not told. */
class TroopsCommand : public CommandBase
{
public:
    TroopsCommand(const std::string& key, const std::string& defenders, int autoType);
    bool handleRecieve(ValueDict* reply) override;
};

/** Whether the server chooses the defenders. */
class TroopsAutoCommand : public CommandBase
{
public:
    explicit TroopsAutoCommand(int autoType);

private:
    void takeAnswer(ValueDict* params) override;
};

/** Changes the hero of the defence. No screen sends it. */
class CityDefenceCommand : public CommandBase
{
public:
    CityDefenceCommand();
};
