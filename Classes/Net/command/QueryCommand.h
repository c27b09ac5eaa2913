#pragma once

#include "Net/command/CommandBase.h"

/**
 * A request whose reply is its sender's business: the success callback gets the "params". A refusal is shown
 * and calls nobody back, so that one callback for both ends never takes it for data.
 */
class QueryCommand : public CommandBase
{
public:
    bool handleRecieve(ValueDict* reply) override;

protected:
    explicit QueryCommand(const std::string& key, ErrorNotice notice = errorDialog)
        : CommandBase(key), m_notice(notice)
    {
    }

private:
    ErrorNotice m_notice;
};
