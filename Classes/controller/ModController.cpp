/*
 * Hands out one shared object, made at the first call.
 */
#include "controller/ModController.h"

ModController* ModController::getInstance()
{
    static ModController instance;
    return &instance;
}
