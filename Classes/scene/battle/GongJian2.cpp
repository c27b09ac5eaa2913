#include "scene/battle/GongJian2.h"

#include "engine/base/Log.h"

GongJian2* GongJian2::create(Node* /*parent*/, const Point& /*from*/, const Point& /*to*/, int /*kind*/,
                             const std::string& /*frameName*/)
{
    PENDING();
    return nullptr;
}
