#include "scene/cropscene/Person.h"

#include "engine/base/Log.h"

Person* Person::create(int /*x*/, int /*y*/, Node* /*batch*/, int /*zOrder*/,
                       const std::vector<Point>& /*path*/, float /*secondsPerLeg*/, int /*standing*/,
                       int /*look*/)
{
    PENDING();
    return nullptr;
}

void Person::onSetType(int /*talkType*/)
{
    PENDING();
}

void Person::onPersonDelete()
{
    PENDING();
}
