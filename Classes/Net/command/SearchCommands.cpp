/*
 * Puts a search text and a page number into a request and wraps the reply's params for the success
 * callback.
 */
#include "Net/command/SearchCommands.h"

SearchCommand::SearchCommand(const char* command, const std::string& key, int page) : CommandBase(command)
{
    putParam("key", key);
    putParam("page", page);
}

void SearchCommand::takeAnswer(ValueDict* params)
{
    callSuccess(NetResult::createWithSuccess(params));
}
