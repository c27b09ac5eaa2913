#include "controller/DailyActiveController.h"

#include "engine/base/Log.h"

void DailyActiveItemInfo::initData(ValueDict* /*attributes*/)
{
    PENDING();
}

void DailyActiveItemInfo::initData(const std::string& /*id*/)
{
    PENDING();
}

void DailyActiveItemInfo::updateData(ValueDict* /*task*/, bool /*fromPush*/)
{
    PENDING();
}

void DailyActiveBoxInfo::initData(ValueDict* /*box*/)
{
    PENDING();
}

void DailyActiveBoxInfo::initData(const std::string& /*id*/)
{
    PENDING();
}

void DailyActiveBoxInfo::updateData(ValueDict* /*box*/)
{
    PENDING();
}

DailyActiveController* DailyActiveController::shared()
{
    static auto* instance = new DailyActiveController();
    return instance;
}

void DailyActiveController::purge()
{
    PENDING();
}

void DailyActiveController::getDataFormServer()
{
    PENDING();
}

void DailyActiveController::init(ValueDict* /*params*/)
{
    PENDING();
}

void DailyActiveController::updateActivePoint()
{
    PENDING();
}

void DailyActiveController::initItemInfo(ValueArray* /*tasks*/)
{
    PENDING();
}

void DailyActiveController::updateItemInfo(const std::string& /*id*/, ValueDict* /*task*/, bool /*fromPush*/)
{
    PENDING();
}

void DailyActiveController::initBoxInfo(ValueArray* /*boxes*/)
{
    PENDING();
}

void DailyActiveController::updateBoxInfo(ValueDict* /*unused*/)
{
    PENDING();
}

ValueArray* DailyActiveController::getSortItemArr()
{
    PENDING();
    return nullptr;
}

void DailyActiveController::sortArray(ValueArray* /*ids*/)
{
    PENDING();
}

bool DailyActiveController::canGetReward()
{
    PENDING();
    return false;
}

bool DailyActiveController::needShow()
{
    PENDING();
    return false;
}

void DailyActiveController::getBoxReward(const std::string& /*point*/)
{
    PENDING();
}

void DailyActiveController::updateCurReward()
{
    PENDING();
}

int DailyActiveController::getTotalPoint()
{
    PENDING();
    return 0;
}

void DailyActiveController::resetAllData()
{
    PENDING();
}

void DailyActiveController::goActTarget(const std::string& /*id*/)
{
    PENDING();
}
