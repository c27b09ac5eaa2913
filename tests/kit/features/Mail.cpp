#include "controller/MailController.h"
#include "kit/Feature.h"

namespace
{
void forget()
{
    renew(MailController::getInstance());
}

const Feature::Added mail({.forget = forget});
} // namespace
