/*
 * Asks for alliances, members, portraits and events. Three classes send "al.rank" and differ in
 * how they deliver it: GetAllianceMembersCommand leaves it to its manner, GetAllianceRankCommand
 * fills rankMemberMap, and ChangeAllianceRankCommand hands the callback the list itself. Only
 * GetAllianceRankCommand puts the allianceId on its own.
 */
#include "Net/command/AllianceListCommands.h"

#include "Ext/CCCommonUtils.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "model/PlayerInfo.h"
#include "model/RecordsById.h"

GetAllianceListCommand::GetAllianceListCommand(const std::string& key, int page, int type)
    : AllianceCommand("al.search", {.success = withParams})
{
    putParam("key", key);
    putParam("page", page);
    putParam("type", type);
    // Searches and recommendations go out without the language key.
    if (type == browsing)
        putParam("language",
                 CCCommonUtils::getLanguageByLangId(LocalController::shared()->getLanguageFileName()));
}

GetAllianceMembersCommand::GetAllianceMembersCommand()
    : AllianceCommand("al.rank", {.error = textDialog, .failure = bare, .success = withParams})
{
}

GetAllianceRankCommand::GetAllianceRankCommand(const std::string& allianceId) : AllianceCommand("al.rank", {})
{
    putParam("allianceId", allianceId);
}

void GetAllianceRankCommand::take(ValueDict* params)
{
    // Replaced before the callback runs, which gets null and has to read the map.
    AllianceManager::getInstance()->rankMemberMap =
        recordsById(params->getArray("list"), &PlayerInfo::updateInfo, &PlayerInfo::uid);
    succeedWith(nullptr);
}

ChangeAllianceRankCommand::ChangeAllianceRankCommand() : AllianceCommand("al.rank") {}

void ChangeAllianceRankCommand::takeAnswer(ValueDict* params)
{
    succeedWith(params->get("list"));
}

GetAllianceUrlCommand::GetAllianceUrlCommand(const std::string& uuid) : AllianceCommand("al.get.url")
{
    putParam("uuid", uuid);
}

void GetAllianceUrlCommand::takeAnswer(ValueDict* params)
{
    // The answer goes to the manager, not to a callback: succeedWith is not called here.
    AllianceManager::getInstance()->endGetAllianceUrl(params);
}

AllianceEventCommand::AllianceEventCommand(const std::string& lastEventTime)
    : AllianceCommand("al.event", {.error = codeDialog, .failure = bare, .success = withParams})
{
    putParam("lastEventTime", lastEventTime);
}
