#pragma once

#include "Net/command/AllianceCommand.h"

// Founding an alliance, leading it and leaving it. Parameters that a comment names are the sender's to put.

/** "name", "abbr", "icon", "intro", "language". The callback gets the new alliance, and has to enter it. */
class CreateAllianceCommand : public AllianceCommand
{
public:
    CreateAllianceCommand();

private:
    void take(ValueDict* params) override;
    void refuse(const std::string& code, ValueDict* params) override;
};

/** The callback gets a text: "1" for what is taken or not allowed. */
class AllianceNameCheck : public AllianceCommand
{
protected:
    explicit AllianceNameCheck(const char* key);

private:
    void takeAnswer(ValueDict* params) override;
};

/** "name". */
class CheckAllianceNameCommand : public AllianceNameCheck
{
public:
    CheckAllianceNameCommand();
};

/** "abbr". */
class CheckAllianceTagCommand : public AllianceNameCheck
{
public:
    CheckAllianceTagCommand();
};

/** One of "icon", "announce", "recruit", "intro", "name", "abbr" and "language". */
class ChangeAllianceAttributesCommand : public AllianceCommand
{
public:
    ChangeAllianceAttributesCommand();

private:
    void take(ValueDict* params) override;
};

/** "castleRestriction" and "powerRestriction". */
class checkAllianceRestrictcommamd : public AllianceCommand
{
public:
    checkAllianceRestrictcommamd();
};

class SetAllianceRankCommand : public AllianceCommand
{
public:
    SetAllianceRankCommand(const std::string& playerId, int rank);

private:
    void take(ValueDict* params) override;
};

class ChangeRankCommand : public OneWayCommand
{
public:
    ChangeRankCommand();
};

/** "rankOne" to "rankFive". A refusal reaches the success callback, with the code of a server's error. */
class AllianceSetRankNameCommand : public AllianceCommand
{
public:
    AllianceSetRankNameCommand();

private:
    void refuse(const std::string& code, ValueDict* params) override;
};

/** The leader hands over. */
class AllianceLeaderTransCommand : public AllianceCommand
{
public:
    explicit AllianceLeaderTransCommand(const std::string& playerId);

private:
    void take(ValueDict* params) override;
};

/** A member takes over, for gold. */
class AllianceLeaderReplaceCommand : public AllianceCommand
{
public:
    AllianceLeaderReplaceCommand();
};

class AllianceOrderCommand : public AllianceCommand
{
public:
    AllianceOrderCommand(const std::string& uid, int command);

private:
    void take(ValueDict* params) override;
};

/** "playerId". */
class AllianceKickMemberCommand : public AllianceCommand
{
public:
    AllianceKickMemberCommand();
};

/** A request after which the player has no alliance. */
class AllianceExitCommand : public AllianceCommand
{
public:
    /** Forgets the alliance, also when he was thrown out or it was dissolved. */
    static void endMembership();

protected:
    using AllianceCommand::AllianceCommand;

private:
    void take(ValueDict* params) override;
};

/** With the player's last line in the alliance's chat. */
class LeaveAllianceCommand : public AllianceExitCommand
{
public:
    LeaveAllianceCommand(const std::string& msg, int post, const std::string& sendLocalTime,
                         const std::string& dialog, ValueArray* msgarr);
};

class DismissAllianceCommand : public AllianceExitCommand
{
public:
    DismissAllianceCommand();
};
