#include "scene/battle/MainCityArmy.h"

#include "engine/base/Log.h"

MainCityArmy* MainCityArmy::create(Node* /*layer*/, SpriteBatch* /*soldierBatch*/, int /*buildKey*/,
                                   int /*mode*/, bool /*golden*/)
{
    PENDING();
    return nullptr;
}
