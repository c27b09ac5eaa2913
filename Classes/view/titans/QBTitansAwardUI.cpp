#include "view/titans/QBTitansAwardUI.h"

#include "engine/base/Log.h"

QBTitansAwardUI* QBTitansAwardUI::create()
{
    PENDING();
    return nullptr;
}
