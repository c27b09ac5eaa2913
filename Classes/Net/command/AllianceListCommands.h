#pragma once

#include "Net/command/AllianceCommand.h"

// Alliances, their members and their news, as lists.

/** Pages count from 1. The callback reads "list" and "total". */
class GetAllianceListCommand : public AllianceCommand
{
public:
    enum Type
    {
        browsing = 0, // those of the player's language
        search = 1,
        recommended = 2
    };

    GetAllianceListCommand(const std::string& key, int page, int type);
};

/** The sender puts "allianceId". */
class GetAllianceMembersCommand : public AllianceCommand
{
public:
    GetAllianceMembersCommand();
};

/** Fills the manager's `rankMemberMap`. */
class GetAllianceRankCommand : public AllianceCommand
{
public:
    explicit GetAllianceRankCommand(const std::string& allianceId);

private:
    void take(ValueDict* params) override;
};

/** The callback gets the list of members. */
class ChangeAllianceRankCommand : public AllianceCommand
{
public:
    ChangeAllianceRankCommand();

private:
    void takeAnswer(ValueDict* params) override;
};

/** A player's portrait. */
class GetAllianceUrlCommand : public AllianceCommand
{
public:
    explicit GetAllianceUrlCommand(const std::string& uuid);

private:
    void takeAnswer(ValueDict* params) override;
};

/** The events before the one of that key; "0" for the newest. */
class AllianceEventCommand : public AllianceCommand
{
public:
    explicit AllianceEventCommand(const std::string& lastEventTime);
};
