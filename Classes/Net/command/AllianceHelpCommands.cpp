/*
 * Sends the requests by which members ask for help with queues and give it. Two of them rest on
 * state that the sender changes in advance: a queue's canHelp and the alliance's helpcount. Their
 * refuse and handleNoReply restore it before the base class deals with the failure, while success
 * leaves it as it is.
 */
#include "Net/command/AllianceHelpCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "controller/AllianceManager.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"

AllianceCallHelpCommand::AllianceCallHelpCommand(const std::string& queueId, int qType,
                                                 const std::string& itemId)
    : AllianceCommand("al.callhelp", {.error = codeDialog, .success = bare})
{
    putParam("queueId", queueId);
    putParam("qType", qType);
    putParam("itemId", itemId);
}

void AllianceCallHelpCommand::take(ValueDict* /*params*/)
{
    hint("115095");
}

void AllianceCallHelpCommand::refuse(const std::string& code, ValueDict* params)
{
    allowAgain();
    AllianceCommand::refuse(code, params);
}

void AllianceCallHelpCommand::handleNoReply()
{
    allowAgain();
    AllianceCommand::handleNoReply();
}

void AllianceCallHelpCommand::allowAgain()
{
    // Searches the whole map, because the request's queueId is compared with the queue's uuid and
    // not with the map's key.
    for (auto& [qid, queue] : GlobalData::shared()->queueMap)
        if (queue.uuid == asked("queueId"))
            queue.canHelp = true;
}

// Has to be built before the sender clears the count, since giveBack relies on the values copied
// here.
AllianceHelpAllCommand::AllianceHelpAllCommand()
    : AllianceCommand("al.helpall", {.error = textDialog, .success = bare}),
      m_allianceId(AllianceInfo::own().uid), m_count(AllianceInfo::own().helpcount)
{
}

void AllianceHelpAllCommand::take(ValueDict* /*params*/)
{
    hint("115215");
}

void AllianceHelpAllCommand::refuse(const std::string& code, ValueDict* params)
{
    giveBack();
    AllianceCommand::refuse(code, params);
}

void AllianceHelpAllCommand::handleNoReply()
{
    giveBack();
    AllianceCommand::handleNoReply();
}

void AllianceHelpAllCommand::giveBack()
{
    // After a change of alliance the count belongs to the old one and is dropped.
    if (AllianceInfo::own().uid != m_allianceId)
        return;
    // Added, not assigned, so that requests that came in since still count: 5 given back to 2 new
    // ones make 7.
    AllianceInfo::own().helpcount += m_count;
    AllianceManager::getInstance()->forgetHelpRequests(); // they wait again
    post(AllianceManager::helpNumChange);
}

AllianceRenderHelpCommand::AllianceRenderHelpCommand(const std::string& helpId)
    : AllianceCommand("al.renderhelp", {.error = textDialog, .success = bare})
{
    putParam("helpId", helpId);
}

AllianceShowHelpCommand::AllianceShowHelpCommand() : AllianceCommand("al.showhelp", {.error = codeDialog}) {}

void AllianceShowHelpCommand::take(ValueDict* params)
{
    succeedWith(params->get("helps"));
}
