#include "controller/SocialController.h"

#include "engine/base/Log.h"

SocialController* SocialController::getInstance()
{
    static auto* instance = new SocialController();
    return instance;
}

void SocialController::parse(ValueDict* /*mine*/)
{
    PENDING();
}

void SocialController::parseCollect(ValueDict* /*data*/)
{
    PENDING();
}
