#include "Net/command/AllianceHelpCommands.h"

AllianceCallHelpCommand::AllianceCallHelpCommand(const std::string& queueId, int qType,
                                                 const std::string& itemId)
    : AllianceCommand("al.callhelp", {.error = codeDialog, .success = bare})
{
    putParam("queueId", queueId);
    putParam("qType", qType);
    putParam("itemId", itemId);
}

AllianceHelpAllCommand::AllianceHelpAllCommand()
    : AllianceCommand("al.helpall", {.error = textDialog, .success = bare})
{
}

AllianceRenderHelpCommand::AllianceRenderHelpCommand(const std::string& helpId)
    : AllianceCommand("al.renderhelp", {.error = textDialog, .success = bare})
{
    putParam("helpId", helpId);
}

AllianceShowHelpCommand::AllianceShowHelpCommand() : AllianceCommand("al.showhelp", {.error = codeDialog}) {}

void AllianceShowHelpCommand::accept(ValueDict* params)
{
    succeedWith(params->get("helps"));
}
