#include "Net/command/TitansCommands.h"

#include "engine/base/Log.h"
#include "view/titans/QBTitansModel.h"

QBTitansOpenCommand::QBTitansOpenCommand() : CommandBase("killTitan.open")
{
    QBTitansModel::shared()->readConfig();
}

bool QBTitansOpenCommand::handleRecieve(ValueDict* reply)
{
    PENDING();
    return checkCmd(reply);
}
