#include "scene/world/WorldMapView.h"

#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"

ValueArray* WorldMapView::getCityPicArr(int /*quarter*/, int /*level*/, bool /*isKing*/, int /*picId*/)
{
    PENDING();
    return ValueArray::create();
}

ValueArray* WorldMapView::getCityPicArr(const WorldCityInfo& /*tile*/, int /*level*/, int /*picId*/)
{
    PENDING();
    return ValueArray::create();
}

ValueArray* WorldMapView::getNewCityArr(const WorldCityInfo& /*tile*/, int /*level*/, int /*picId*/)
{
    PENDING();
    return ValueArray::create();
}

std::string WorldMapView::getSpriteName(const WorldCityInfo& /*tile*/)
{
    PENDING();
    return {};
}

int WorldMapView::getPicIdByCityInfo(const WorldCityInfo& /*tile*/)
{
    PENDING();
    return 0;
}

void WorldMapView::addNewCity(const Point& /*viewPoint*/, int /*index*/, const WorldCityInfo& /*tile*/,
                              int /*level*/, int /*picId*/)
{
    PENDING();
}

SpriteBatch* WorldMapView::getCityBatchNode(const std::string& /*skinName*/)
{
    PENDING();
    return nullptr;
}

void WorldMapView::setCastleCityCustom(RefObject* /*packName*/)
{
    PENDING();
}
