#include "view/titans/QBTitansModel.h"

#include "engine/base/Log.h"

QBTitansModel* QBTitansModel::shared()
{
    static auto* instance = new QBTitansModel();
    return instance;
}

void QBTitansModel::readConfig()
{
    PENDING();
}

void QBTitansModel::setup(ValueDict* /*params*/)
{
    PENDING();
}

void QBTitansModel::clearFriend()
{
    PENDING();
}

void QBTitansModel::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

QBTitansPlayerVO* QBTitansModel::getPlayerVO()
{
    PENDING();
    return nullptr;
}
