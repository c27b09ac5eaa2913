#include "Net/command/SearchCommands.h"

SearchCommand::SearchCommand(const char* command, const std::string& key, int page)
    : CommandBase(command, {.error = ignored, .success = withParams})
{
    putParam("key", key);
    putParam("page", page);
}
