#pragma once

#include "Net/command/CommandBase.h"

/** A request of the events. A refusal reaches the fail callback with the code 0 and without data. */
class EventQueryCommand : public CommandBase
{
protected:
    EventQueryCommand(const std::string& key, Error error)
        : CommandBase(key, {.error = error, .failure = bare, .success = withParams})
    {
    }
};

/** The score event with the rewards of its ranks. */
class ActivityEventCommand : public EventQueryCommand
{
public:
    ActivityEventCommand() : EventQueryCommand("score.login", codeDialog) {}

private:
    void take(ValueDict* params) override;
};

/** How the player stands in the score event. */
class GetActivityDetailCommand : public EventQueryCommand
{
public:
    GetActivityDetailCommand() : EventQueryCommand("score.info", logged) {}
};

class ActivityScoreHistoryCommand : public EventQueryCommand
{
public:
    ActivityScoreHistoryCommand() : EventQueryCommand("score.history", codeDialog) {}
};

/** The best of earlier score events. */
class ActivityLastHistoryCommand : public EventQueryCommand
{
public:
    ActivityLastHistoryCommand() : EventQueryCommand("score.top.history", codeDialog) {}
};

/** The best alliances of the monster siege. */
class GeAlliancetRankInfoCommand : public EventQueryCommand
{
public:
    GeAlliancetRankInfoCommand() : EventQueryCommand("ms.get.top.info", logged) {}
};

/** The best players of the monster siege. */
class GetUserRankInfoCommand : public EventQueryCommand
{
public:
    GetUserRankInfoCommand() : EventQueryCommand("ms.get.user.top.info", logged) {}
};

/** Claims what a link of the social network has earned. */
class FeedRewardCommand : public EventQueryCommand
{
public:
    enum Type
    {
        feed = 0,
        request = 1
    };

    FeedRewardCommand(const std::string& key, int type);
};

/** An event was advertised to the player. */
class ActPopTimesCommand : public OneWayCommand
{
public:
    explicit ActPopTimesCommand(int times);
};

/** A request whose refusal is a hint to the player, and reaches no callback. */
class HintedEventCommand : public CommandBase
{
protected:
    using CommandBase::CommandBase;
    void takeAnswer(ValueDict* params) override;
    /** Unless overridden, hands them to the success callback. */
    void take(ValueDict* params) override;

    float m_hintTime = 3;
};

/** The times of the world's events. */
class WorldActivityGetCommand : public CommandBase
{
public:
    WorldActivityGetCommand();

private:
    void takeAnswer(ValueDict* params) override;
};

/** The throne of the kingdom on whose map the player is. */
class CrossWorldActivityGetCommand : public HintedEventCommand
{
public:
    static constexpr const char* dataBack = "getCrossWorldDataBack"; // a notice with the reply's parameters

    explicit CrossWorldActivityGetCommand(int pointId);

private:
    void take(ValueDict* params) override;
};

/** A page of the fights for a building of the kingdom. */
class GetFightInfoCommand : public HintedEventCommand
{
public:
    GetFightInfoCommand(int start, int end, int pointId);
};

/** Leads the player to the alliance's boss on the world map. */
class GetACTBossCommand : public HintedEventCommand
{
public:
    GetACTBossCommand() : HintedEventCommand("get.act.boss.point") {}

private:
    void take(ValueDict* params) override;
};

/** The player's year in review. */
class AnniversaryGetCommand : public HintedEventCommand
{
public:
    AnniversaryGetCommand() : HintedEventCommand("1year.info") {}
};
