/*
 * Builds the marks that lie on tiles of the world map. The icons leave the decision whether a tile
 * gets one to the create() of their own classes, while the progress bar is decided here from the
 * tile's holding time and the world clock.
 */
#include "scene/world/WorldUtils.h"

#include "Ext/CC_ITOA.h"
#include "controller/WorldController.h"
#include "scene/world/CampSprite.h"
#include "scene/world/ProgressTimeBar.h"
#include "scene/world/WorldHoldSprite.h"

CampSprite* WorldUtils::getCampleIcon(const WorldCityInfo& tile)
{
    return CampSprite::create(tile);
}

DenseFogSprite* WorldUtils::getDenseFogIcon(const WorldCityInfo& tile)
{
    return DenseFogSprite::create(tile);
}

WorldHoldingSprite* WorldUtils::getHoldingIcon(const WorldCityInfo& tile)
{
    return WorldHoldingSprite::create(tile);
}

WorldHoldSprite* WorldUtils::getHoldedIcon(const WorldCityInfo& tile)
{
    return WorldHoldSprite::create(tile);
}

ProgressTimeBar* WorldUtils::getHoldingProgressBar(const WorldCityInfo& tile, CCLabelBatchNode* batch)
{
    // Milliseconds become seconds: 90,500 left gives a bar of 90, as the cast below cuts off the
    // fraction. The upper bound is checked before that cast because a larger number wouldn't fit
    // an int.
    const double left = (tile.holdZoneInfo.holdingEndTime - WorldController::getInstance()->getTime()) / 1000;
    // A taking that is overdue is noted as one without an end.
    if (!tile.holdZoneInfo.isHolding() || left <= 0 || left > INT_MAX)
        return nullptr;
    const auto seconds = static_cast<int>(left);
    return ProgressTimeBar::create(CC_ITOA(seconds), batch, seconds);
}
