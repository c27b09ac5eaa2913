#include "controller/CommodityController.h"

#include "engine/base/Log.h"

CommodityController* CommodityController::getInstance()
{
    static auto* instance = new CommodityController();
    return instance;
}

void CommodityController::initCommodity(int /*mode*/, ValueDict* /*state*/)
{
    PENDING();
}
