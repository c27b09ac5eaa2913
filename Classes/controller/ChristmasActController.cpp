#include "controller/ChristmasActController.h"

#include "engine/base/Log.h"

ChristmasActController* ChristmasActController::getInstance()
{
    static auto* instance = new ChristmasActController();
    return instance;
}

void ChristmasActController::purgeData()
{
    PENDING();
}

void ChristmasActController::pushSocksMsg(ValueDict* /*params*/)
{
    PENDING();
}

void ChristmasActController::startGetLogin14Day()
{
    PENDING();
}
