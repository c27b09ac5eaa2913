/*
 * No animation is made here: create() gives its caller null.
 */
#include "view/popup/MatetialAni.h"

#include "engine/base/Log.h"

MatetialAni* MatetialAni::create()
{
    PENDING();
    return nullptr;
}
