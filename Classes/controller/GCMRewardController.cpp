#include "controller/GCMRewardController.h"

#include "engine/base/Log.h"

GCMRewardController* GCMRewardController::getInstance()
{
    static auto* instance = new GCMRewardController();
    return instance;
}

void GCMRewardController::purgeData()
{
    PENDING();
}

void GCMRewardController::initGCMRewardData(ValueDict* /*loginData*/)
{
    PENDING();
}

void GCMRewardController::sendReward(const std::string& /*actId*/)
{
    PENDING();
}

ValueArray* GCMRewardController::retReward2(ValueArray* /*rewards*/, bool /*fly*/)
{
    PENDING();
    return nullptr;
}

ValueArray* GCMRewardController::retReward(ValueDict* /*rewards*/)
{
    PENDING();
    return nullptr;
}

void GCMRewardController::flyReward(ValueArray* /*shown*/)
{
    PENDING();
}

void GCMRewardController::flyToolReward(ValueArray* /*items*/)
{
    PENDING();
}

ValueArray* GCMRewardController::getFlyArr(ValueArray* /*rewards*/)
{
    PENDING();
    return nullptr;
}

std::string GCMRewardController::getPicByType(const std::string& /*type*/, int /*value*/)
{
    PENDING();
    return {};
}

void GCMRewardController::aniComplete(RefObject* /*node*/)
{
    PENDING();
}
