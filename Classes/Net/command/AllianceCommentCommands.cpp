/*
 * Builds the requests of the comment board: reading a page, writing, checking access and keeping
 * the block list. Each constructor names the server command and puts its parameters, so an object
 * is complete once built. The two classes that override takeAnswer choose what the success
 * callback gets; the others leave that to the manner they pass.
 */
#include "Net/command/AllianceCommentCommands.h"

GetAllianceCommentsCommand::GetAllianceCommentsCommand(const std::string& allianceId, int page,
                                                       const std::string& lang)
    : AllianceCommand("al.commentview")
{
    putParam("allianceId", allianceId);
    putParam("page", page);
    putParam("lang", lang);
}

void GetAllianceCommentsCommand::takeAnswer(ValueDict* params)
{
    // Hands on the list alone, so the callback can't look for other keys of the answer.
    succeedWith(params->get("list"));
}

AllianceSendCommentCommand::AllianceSendCommentCommand(const std::string& allianceId,
                                                       const std::string& comment, const std::string& lang)
    : AllianceCommand("al.comment", {.error = textDialog, .failure = bare, .success = withParams})
{
    putParam("allianceId", allianceId);
    putParam("comment", comment);
    putParam("lang", lang);
}

AllianceCommentCheck::AllianceCommentCheck(const std::string& allianceId)
    : AllianceCommand("al.comment.check", {.failure = bare, .success = withParams})
{
    putParam("allianceId", allianceId);
}

AllianceCommentShieldAdd::AllianceCommentShieldAdd(const std::string& playerUid,
                                                   const std::string& allianceId)
    : AllianceCommand("al.comment.shield.add", {.failure = bare, .success = withParams})
{
    // An empty id is not sent at all: blocking a player sends playerUid and no allianceId.
    putUnlessEmpty("playerUid", playerUid);
    putUnlessEmpty("allianceId", allianceId);
}

AllianceCommentShieldList::AllianceCommentShieldList() : AllianceCommand("al.comment.shield.list") {}

void AllianceCommentShieldList::takeAnswer(ValueDict* params)
{
    succeedWith(params);
}

AllianceCommentShieldRemove::AllianceCommentShieldRemove(const std::string& uuid)
    : AllianceCommand("al.comment.shield.remove", {.failure = bare, .success = withParams})
{
    putParam("uuid", uuid);
}
