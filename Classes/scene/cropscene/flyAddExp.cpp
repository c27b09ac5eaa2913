#include "scene/cropscene/flyAddExp.h"

#include "engine/base/Log.h"

FlyAddExp* FlyAddExp::create()
{
    PENDING();
    return nullptr;
}
