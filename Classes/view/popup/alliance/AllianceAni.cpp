#include "view/popup/alliance/AllianceAni.h"

#include "engine/base/Log.h"

AllianceAni* AllianceAni::create()
{
    PENDING();
    return nullptr;
}
