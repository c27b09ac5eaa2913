#include "controller/GmController.h"

#include "engine/base/Log.h"

GmController* GmController::getInstance()
{
    static auto* instance = new GmController();
    return instance;
}
