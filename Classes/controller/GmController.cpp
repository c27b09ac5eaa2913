/*
 * Creates the one instance on first use and never deletes it.
 */
#include "controller/GmController.h"

GmController* GmController::getInstance()
{
    static auto* instance = new GmController();
    return instance;
}
