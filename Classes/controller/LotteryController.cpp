#include "controller/LotteryController.h"

#include "engine/base/Log.h"

LotteryController* LotteryController::shared()
{
    static auto* instance = new LotteryController();
    return instance;
}

void LotteryController::purge()
{
    PENDING();
}

void LotteryController::parseLotteryData(ValueDict* /*block*/)
{
    PENDING();
}

void LotteryController::parseLotteryData2(ValueDict* /*config*/)
{
    PENDING();
}

bool LotteryController::isFirstTime()
{
    PENDING();
    return false;
}

int LotteryController::getLotteryCost1()
{
    PENDING();
    return 0;
}

int LotteryController::getLotteryCost2()
{
    PENDING();
    return 0;
}

BitmapLabel* LotteryController::getLabelBMfont(int /*multiplierId*/)
{
    PENDING();
    return nullptr;
}

void LotteryController::addCountInfo(Node* /*icon*/, const std::string& /*itemId*/)
{
    PENDING();
}
