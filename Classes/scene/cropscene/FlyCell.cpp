#include "scene/cropscene/FlyCell.h"

#include "engine/base/Log.h"

FlyCell* FlyCell::create(const Point& /*start*/, const Point& /*end*/, int /*kind*/,
                         const std::string& /*prefix*/, int /*frameCount*/, SpriteBatch* /*batch*/,
                         float /*delay*/)
{
    PENDING();
    return nullptr;
}

FlyCell* FlyCell::createCircle(const Point& /*start*/, const Point& /*end*/, const std::string& /*prefix*/,
                               int /*frameCount*/, SpriteBatch* /*batch*/, float /*delay*/, float /*bend1*/,
                               float /*bend2*/)
{
    PENDING();
    return nullptr;
}

FlyCell* FlyCell::createCycleLight(const std::string& /*frameName*/, float /*height*/, int /*phase*/,
                                   int /*phaseCount*/, SpriteBatch* /*batch*/, const Color3B& /*color*/,
                                   const Point& /*base*/)
{
    PENDING();
    return nullptr;
}
