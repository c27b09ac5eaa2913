/*
 * Marks a zone on the world map as being taken or as held. Both create methods test the tile first
 * and return null before anything is built. For a held zone, getPngUrl decides for one side at a
 * time whether an edge is needed and which picture it takes, and create adds the chosen edges as
 * children.
 */
#include "scene/world/WorldHoldSprite.h"

#include "Ext/CCLoadSprite.h"
#include "controller/WorldController.h"

namespace
{
/** The picture shows the upper right side. */
constexpr struct
{
    // Unflipped, the picture fits the step {0, -1}; for {-1, 0} it is mirrored to the upper left.
    Point step;
    bool flipX;
    bool flipY;
} sides[] = {{{0, 1}, true, true}, {{0, -1}, false, false}, {{-1, 0}, true, false}, {{1, 0}, false, true}};
} // namespace

WorldHoldingSprite* WorldHoldingSprite::create(const WorldCityInfo& tile)
{
    if (!tile.holdZoneInfo.isHolding())
        return nullptr;
    auto* mark = createWith<WorldHoldingSprite>(&WorldHoldingSprite::init);
    if (SpriteFrame* frame = CCLoadSprite::getSF("0044.png"))
        mark->setDisplayFrame(frame);
    return mark;
}

WorldHoldSprite* WorldHoldSprite::create(const WorldCityInfo& tile)
{
    if (!tile.holdZoneInfo.isHolded())
        return nullptr;
    auto* border = createWith<WorldHoldSprite>(&WorldHoldSprite::init);
    for (const auto& side : sides)
    {
        // Index 0 counts as no tile, so a side that leads there has no neighbour and gets its
        // edge.
        const int beyond = WorldController::getIndexByPoint(tile.cityTilePoint + side.step);
        const char* picture =
            getPngUrl(tile, beyond == 0 ? nullptr : WorldController::getInstance()->findTile(beyond));
        if (!picture)
            continue;
        Sprite* edge = CCLoadSprite::createSprite(picture);
        edge->setFlipX(side.flipX);
        edge->setFlipY(side.flipY);
        border->addChild(edge);
    }
    return border;
}

const char* WorldHoldSprite::getPngUrl(const WorldCityInfo& tile, const WorldCityInfo* neighbour)
{
    const HoldZoneInfo& zone = tile.holdZoneInfo;
    if (!zone.isHolded() || (neighbour && zone.isTheSameHolder(&neighbour->holdZoneInfo)))
        return nullptr;
    return zone.isSelfHolded() ? "0045.png" : "0046.png";
}
