#include "Net/command/SearchCommands.h"

SearchCommand::SearchCommand(const char* command, const std::string& key, int page) : CommandBase(command)
{
    putParam("key", key);
    putParam("page", page);
}

bool SearchCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    callSuccess(NetResult::createWithSuccess(paramsOf(reply)));
    return true;
}
