/*
 * Registers a forget step that hands the shake controller to renew.
 */
#include "controller/ShakeController.h"
#include "kit/Feature.h"

namespace
{
void forget()
{
    renew(ShakeController::getInstance());
}

const Feature::Added shaking({.forget = forget});
} // namespace
