#include "view/popup/offers/RepayIcon.h"

#include "engine/base/Log.h"

RepayIcon* RepayIcon::create()
{
    PENDING();
    return nullptr;
}

void RepayIcon::showPartical(bool /*on*/)
{
    PENDING();
}
