#pragma once

#include "Net/command/CommandBase.h"

class BoxedValue;

/** Claims a complete quest; the reply brings its reward and the quest that follows. */
class QuestRewardCommand : public CommandBase
{
public:
    QuestRewardCommand(const std::string& id, bool fromHud);

private:
    void takeAnswer(ValueDict* params) override;
    void take(ValueDict* params) override;

    std::string m_id;
};

/** Claims the box that a number of finished quests has earned. */
class QuestStageRDCommand : public CommandBase
{
public:
    QuestStageRDCommand();

private:
    void takeAnswer(ValueDict* params) override;
};

/** Asks what a reward id stands for. */
class GetRdCommand : public CommandBase
{
public:
    explicit GetRdCommand(int rewardId);

private:
    void takeAnswer(ValueDict* params) override;
};

/** The player has gone to do a quest outside the game. */
class FSTaskCommand : public CommandBase
{
public:
    enum Platform
    {
        storeRating = 1,
        fanPage = 2
    };

    explicit FSTaskCommand(int platform);

private:
    void takeAnswer(ValueDict* params) override;
};

/** Which quest the head-up display shows. */
class UpdateUserTaskId : public CommandBase
{
public:
    explicit UpdateUserTaskId(const std::string& taskId);

private:
    void takeAnswer(ValueDict* params) override;
};

/** Hands in a quest. */
class QuestSubmitCommand : public OneWayCommand
{
public:
    explicit QuestSubmitCommand(BoxedValue* id);
};

/** Asks for the rewards of the prepared quests. */
class QuestRewardInfoGetCommand : public CommandBase
{
public:
    QuestRewardInfoGetCommand();

private:
    void take(ValueDict* params) override;
};

/** The player looked at the current phase of the castle's quests. */
class PhasedRecordCommand : public OneWayCommand
{
public:
    PhasedRecordCommand(int period, int state);
};

/** The player has more experience than his level needs. The level itself comes by a push. */
class UserLevelCommand : public CommandBase
{
public:
    UserLevelCommand();

private:
    void take(ValueDict* params) override;
};

/** Takes the gifts of a level that the lord has reached. */
class UserLevelRewardCommand : public CommandBase
{
public:
    explicit UserLevelRewardCommand(int level);

private:
    void take(ValueDict* params) override;
};
