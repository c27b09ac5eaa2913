#include "scene/world/WorldMapView.h"

#include "engine/base/Log.h"

std::vector<unsigned> WorldMapView::getCurrentTile(const Point& /*centre*/, int /*longSide*/,
                                                   int /*shortSide*/, int /*width*/)
{
    PENDING();
    return {};
}

bool WorldMapView::isInWinsize(const Point& /*onScreen*/, int /*margin*/)
{
    PENDING();
    return false;
}

void WorldMapView::callBackMapInfo(ValueDict* /*params*/)
{
    PENDING();
}

void WorldMapView::onSendHelpCmd()
{
    PENDING();
}

unsigned WorldMapView::stampRequest(int /*kingdomId*/, bool /*isWholeArea*/)
{
    PENDING();
    return 0;
}
