#pragma once

#include "Net/command/CommandBase.h"

#include <string>

// Energy that friends give each other for the titans game. None of these calls anybody back.

/** A notice with the presents that wait for the player. */
constexpr const char* energyPresents = "get_energy_list";

/** To friends, by their uids, separated by ",". */
class KillTitanSendEnergyCmd : public CommandBase
{
public:
    explicit KillTitanSendEnergyCmd(const std::string& uids);
    bool handleRecieve(ValueDict* reply) override;
};

class KillTitanGetEnergyListCommand : public CommandBase
{
public:
    KillTitanGetEnergyListCommand() : CommandBase("killTitan.energy.present.list", hinted) {}

private:
    void take(ValueDict* params) override;
};

/** Takes presents, by their ids, separated by ",". */
class KillTitangetEnergyCmd : public CommandBase
{
public:
    explicit KillTitangetEnergyCmd(const std::string& uuids);

private:
    void takeAnswer(ValueDict* params) override;
};

/** The player has invited all his friends on the social network. */
class KillTitanInviteFBFriendAward : public CommandBase
{
public:
    KillTitanInviteFBFriendAward() : CommandBase("killTitan.invite.fbfriend.award") {}

private:
    void takeAnswer(ValueDict* params) override;
};
