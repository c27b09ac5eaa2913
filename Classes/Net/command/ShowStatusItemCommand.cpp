/*
 * Claims a reply by its command check alone and stores nothing from it.
 */
#include "Net/command/ShowStatusItemCommand.h"

#include "engine/base/Log.h"

ShowStatusItemCommand::ShowStatusItemCommand() : CommandBase("show.status.item") {}

bool ShowStatusItemCommand::handleRecieve(ValueDict* reply)
{
    PENDING();
    return checkCmd(reply);
}
