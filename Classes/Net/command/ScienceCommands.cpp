#include "Net/command/ScienceCommands.h"

#include "engine/base/Log.h"

ScienceDataInitCommand::ScienceDataInitCommand() : CommandBase("science.data.init") {}

bool ScienceDataInitCommand::handleRecieve(ValueDict* reply)
{
    PENDING();
    return checkCmd(reply);
}
