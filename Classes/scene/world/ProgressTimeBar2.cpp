#include "scene/world/ProgressTimeBar2.h"

#include "engine/base/Log.h"

ProgressTimeBar2* ProgressTimeBar2::create(float /*seconds*/, const std::string& /*name*/)
{
    PENDING();
    return nullptr;
}
