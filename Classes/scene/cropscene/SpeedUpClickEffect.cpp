#include "scene/cropscene/SpeedUpClickEffect.h"

#include "engine/base/Log.h"

SpeedUpClickEffect* SpeedUpClickEffect::create()
{
    PENDING();
    return nullptr;
}

void SpeedUpClickEffect::play()
{
    PENDING();
}

void SpeedUpClickEffect::show()
{
    PENDING();
}

void SpeedUpClickEffect::hide()
{
    PENDING();
}
