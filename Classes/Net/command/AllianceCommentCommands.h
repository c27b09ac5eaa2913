#pragma once

#include "Net/command/AllianceCommand.h"

// An alliance's comment board, and whom the player does not want to read there.

/** The callback gets the list of comments. */
class GetAllianceCommentsCommand : public AllianceCommand
{
public:
    GetAllianceCommentsCommand(const std::string& allianceId, int page, const std::string& lang);

private:
    void takeAnswer(ValueDict* params) override;
};

class AllianceSendCommentCommand : public AllianceCommand
{
public:
    AllianceSendCommentCommand(const std::string& allianceId, const std::string& comment,
                               const std::string& lang);
};

/** Whether the player may open that board: "enable". */
class AllianceCommentCheck : public AllianceCommand
{
public:
    explicit AllianceCommentCheck(const std::string& allianceId);
};

/** Blocks a player or a whole alliance; the other id is empty. */
class AllianceCommentShieldAdd : public AllianceCommand
{
public:
    AllianceCommentShieldAdd(const std::string& playerUid, const std::string& allianceId);
};

class AllianceCommentShieldList : public AllianceCommand
{
public:
    AllianceCommentShieldList();

private:
    void takeAnswer(ValueDict* params) override;
};

class AllianceCommentShieldRemove : public AllianceCommand
{
public:
    explicit AllianceCommentShieldRemove(const std::string& uuid);
};
