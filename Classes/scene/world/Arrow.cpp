#include "scene/world/Arrow.h"

#include "engine/base/Log.h"

Arrow* Arrow::create(Node* /*parent*/, const std::string& /*pic*/)
{
    PENDING();
    return nullptr;
}

float Arrow::attack(const Point& /*from*/, const Point& /*to*/, float /*seconds*/)
{
    PENDING();
    return 0;
}
