#include "controller/TestFeedBackController.h"

#include "engine/base/Log.h"

TestFeedBackController* TestFeedBackController::shared()
{
    static auto* instance = new TestFeedBackController();
    return instance;
}

void TestFeedBackController::initFeedBack()
{
    PENDING();
}
