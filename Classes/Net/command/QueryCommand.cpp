/*
 * Shows the error or calls the sender back, never both; false means that checkCmd did not accept
 * the reply.
 */
#include "Net/command/QueryCommand.h"

bool QueryCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    ValueDict* params = paramsOf(reply);
    if (const std::string code = params->getText("errorCode"); !code.empty())
        showError(code, m_notice);
    else
        callSuccess(NetResult::createWithSuccess(params));
    return true;
}
