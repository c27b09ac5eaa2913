#include "view/popup/dragons/DragonGetTips.h"

#include "engine/base/Log.h"

DragonGetTips* DragonGetTips::create()
{
    PENDING();
    return nullptr;
}
