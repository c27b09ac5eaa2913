#pragma once

#include "Net/command/CommandBase.h"

/**
 * A request whose reply is its sender's business: the success callback gets the "params". A refusal is shown
 * and calls nobody back, so that one callback for both ends never takes it for data.
 */
class QueryCommand : public CommandBase
{
protected:
    explicit QueryCommand(const std::string& key, Error error = textDialog)
        : CommandBase(key, {.error = error, .success = withParams})
    {
    }
};
