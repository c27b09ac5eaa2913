#pragma once

#include "Net/command/CommandBase.h"

/** Asks for the player's achievements. */
class AchieveGetCommand : public CommandBase
{
public:
    AchieveGetCommand();

private:
    void take(ValueDict* params) override;
};

/** Claims a finished level; the reply brings its reward and the next level of the series. */
class AchieveGetRewardCommand : public CommandBase
{
public:
    explicit AchieveGetRewardCommand(const std::string& id);

private:
    void takeAnswer(ValueDict* params) override;
    void take(ValueDict* params) override;

    std::string m_id;
};

/** The player has opened the window of achievements. */
class AchieveFindCmd : public OneWayCommand
{
public:
    AchieveFindCmd();
};

/** Accepts an achievement. */
class AchieveReceiveCommand : public CommandBase
{
public:
    explicit AchieveReceiveCommand(const std::string& id);
};

/** Asks for the medals that the player has won. */
class MedalInitCommand : public CommandBase
{
public:
    MedalInitCommand();

private:
    void take(ValueDict* params) override;
};

/** Which medal the player shows. */
class MedalSaveCommand : public OneWayCommand
{
public:
    explicit MedalSaveCommand(const std::string& medal);
};
