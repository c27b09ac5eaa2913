#include "controller/RewardController.h"

#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"

RewardController* RewardController::getInstance()
{
    static auto* instance = new RewardController();
    return instance;
}

std::string RewardController::retReward(ValueArray* /*rewards*/, bool /*show*/)
{
    PENDING();
    return {};
}

std::string RewardController::flyReward(ValueArray* /*shown*/)
{
    PENDING();
    return {};
}

ValueArray* RewardController::retRewardArr(ValueArray* /*rewards*/)
{
    PENDING();
    return nullptr;
}

std::string RewardController::getRewardNameInArrayByIndex(ValueArray* /*rewards*/, int /*index*/)
{
    PENDING();
    return {};
}

int RewardController::getRewardCountInArrayByIndex(ValueArray* /*rewards*/, int /*index*/)
{
    PENDING();
    return 0;
}

std::string RewardController::getPicByType(int /*type*/, int /*id*/)
{
    PENDING();
    return {};
}

std::string RewardController::getNameByType(int /*type*/, int /*id*/)
{
    PENDING();
    return {};
}

int RewardController::getTypeByName(const std::string& /*name*/)
{
    PENDING();
    return 4;
}

ValueArray* RewardController::getBossReward(const std::string& /*text*/)
{
    PENDING();
    return ValueArray::create();
}

ValueArray* RewardController::getRewardArr(ValueDict* /*resources*/)
{
    PENDING();
    return ValueArray::create();
}

void RewardController::aniComplete(RefObject* /*node*/)
{
    PENDING();
}
