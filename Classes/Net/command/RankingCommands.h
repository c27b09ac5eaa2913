#pragma once

#include "Net/command/AllianceCommand.h"

class AllianceDonateInfo;
class GlobalData;

// Rankings. Each reply replaces a list in the game's data and posts a notice without an object.

/** Of alliances. All of them share one list and one own place. */
class AllianceRankingCommand : public AllianceCommand
{
public:
    static constexpr const char* received = "alliance.rank";

protected:
    explicit AllianceRankingCommand(const char* key, const char* listKey = "allianceRanking");
    void take(ValueDict* params) override;

private:
    const char* m_listKey;
};

class AllianceRankListCommand : public AllianceRankingCommand
{
public:
    AllianceRankListCommand() : AllianceRankingCommand("alliance.rank") {}
};

class AllianceKillRankListCommand : public AllianceRankingCommand
{
public:
    AllianceKillRankListCommand() : AllianceRankingCommand("kill.al.rank") {}
};

class AllianceHoldtileRankCmd : public AllianceRankingCommand
{
public:
    AllianceHoldtileRankCmd();

private:
    void take(ValueDict* params) override;
};

/** Of players. These too share one list and one own place. */
class PlayerRankingCommand : public AllianceCommand
{
public:
    static constexpr const char* received = "server.rank";

protected:
    explicit PlayerRankingCommand(const char* key, const char* listKey = "serverRanking",
                                  const char* placeKey = "selfRanking");

private:
    void take(ValueDict* params) override;

    const char* m_listKey;
    const char* m_placeKey;
};

class PlayerRankListCommand : public PlayerRankingCommand
{
public:
    PlayerRankListCommand() : PlayerRankingCommand("server.rank") {}
};

class PlayerKillRankListCommand : public PlayerRankingCommand
{
public:
    PlayerKillRankListCommand() : PlayerRankingCommand("kill.rank") {}
};

class PlayerBuildingRankListCommand : public PlayerRankingCommand
{
public:
    PlayerBuildingRankListCommand() : PlayerRankingCommand("building.rank") {}
};

class PlayerLevelRankListCommand : public PlayerRankingCommand
{
public:
    PlayerLevelRankListCommand() : PlayerRankingCommand("level.rank") {}
};

class PlayerDragonRankListCommand : public PlayerRankingCommand
{
public:
    PlayerDragonRankListCommand() : PlayerRankingCommand("dragon.rank.get", "ranks", "self") {}
};

/** Of the members by their donations. Each period has its list; the notice is named as the key. */
class DonationRankingCommand : public AllianceCommand
{
protected:
    using List = std::vector<CCSafeObject<AllianceDonateInfo>> GlobalData::*;

    DonationRankingCommand(const char* key, List list);

private:
    void take(ValueDict* params) override;

    const List m_list;
};

class AllianceDonateAllCommand : public DonationRankingCommand
{
public:
    AllianceDonateAllCommand();
};

class AllianceDonateTodayCommand : public DonationRankingCommand
{
public:
    AllianceDonateTodayCommand();
};

class AllianceDonateWeekCommand : public DonationRankingCommand
{
public:
    AllianceDonateWeekCommand();
};
