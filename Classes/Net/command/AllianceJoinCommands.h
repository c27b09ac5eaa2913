#pragma once

#include "Net/command/AllianceCommand.h"

// The ways into an alliance: applications, invitations, and the server's choice.

/** An open alliance takes the player at once. */
class ApplyAllianceCommand : public AllianceCommand
{
public:
    explicit ApplyAllianceCommand(const std::string& allianceId);

private:
    void takeAnswer(ValueDict* params) override;
    void take(ValueDict* params) override;
    void refuse(const std::string& code, ValueDict* params) override;
};

class CancelAllianceApplyCommand : public AllianceCommand
{
public:
    explicit CancelAllianceApplyCommand(const std::string& allianceId);
};

/** What the player writes with his application. */
class AllianceApplyInfoSendCommand : public AllianceCommand
{
public:
    AllianceApplyInfoSendCommand(const std::string& allianceId, const std::string& message);
};

class AllianceApplyInfoGetCommand : public AllianceCommand
{
public:
    AllianceApplyInfoGetCommand();
};

/** Fills the manager's `applicantMap`. */
class AllianceApplylistCommand : public AllianceCommand
{
public:
    explicit AllianceApplylistCommand(int page);

private:
    void take(ValueDict* params) override;
};

/** The mail id is empty unless the answer is given from the application's mail. */
class AcceptAllianceApplyCommand : public AllianceCommand
{
public:
    AcceptAllianceApplyCommand(const std::string& playerId, const std::string& mailId);

private:
    void take(ValueDict* params) override;
};

/** The mail id as for accepting. */
class RefuseAllianceApplyCommand : public AllianceCommand
{
public:
    static constexpr const char* refused = "msg_invites_data"; // a notice without an object

    RefuseAllianceApplyCommand(const std::string& playerId, const std::string& mailId);

private:
    void take(ValueDict* params) override;
};

class InvitesAllianceCommand : public AllianceCommand
{
public:
    explicit InvitesAllianceCommand(const std::string& playerId);
};

class CancelInviteAllianceCommand : public AllianceCommand
{
public:
    explicit CancelInviteAllianceCommand(const std::string& playerId);

private:
    void take(ValueDict* params) override;
};

/** Players to invite. */
class SearchUserAllianceCommand : public AllianceCommand
{
public:
    SearchUserAllianceCommand(const std::string& key, const std::string& lang, int page);
};

class AllianceAcceptInviteCommand : public AllianceCommand
{
public:
    explicit AllianceAcceptInviteCommand(const std::string& mailId);

private:
    void take(ValueDict* params) override;
};

class RefuseInviteCommand : public AllianceCommand
{
public:
    explicit RefuseInviteCommand(const std::string& mailId);
};

class JoinAllianceCommand : public AllianceCommand
{
public:
    explicit JoinAllianceCommand(const std::string& allianceId);

private:
    void refuse(const std::string& code, ValueDict* params) override;
};

/** The server picks an alliance; the push "push.al.join" tells which. */
class QuickJoinAlliance : public AllianceCommand
{
public:
    QuickJoinAlliance();

private:
    void takeAnswer(ValueDict* params) override;
};

/** Fills the manager's `appliedAllianceMap`. */
class UserApplyListCommand : public AllianceCommand
{
public:
    explicit UserApplyListCommand(int page);

private:
    void take(ValueDict* params) override;
};

/** Fills the manager's `invitingAllianceMap`. */
class UserInviteListCommand : public AllianceCommand
{
public:
    explicit UserInviteListCommand(int page);

private:
    void take(ValueDict* params) override;
};

/** Tells the chat the alliance of another player, so that it may offer to invite him. */
class ChatIsInAllanceCommand : public AllianceCommand
{
public:
    explicit ChatIsInAllanceCommand(const std::string& uid);

private:
    void takeAnswer(ValueDict* params) override;
};

/** Greets a newcomer. */
class AllianceNewPlayerTalk : public AllianceCommand
{
public:
    explicit AllianceNewPlayerTalk(const std::string& uid);
};
