/*
 * Builds the two sprites of a city's flag, the pole and the cloth, from columns of the castle's
 * row. fieldsOf splits a column or falls back to defaults, and hoist then applies scale and
 * position. The sprites are returned without a parent, and they line up only if the caller passes
 * the same position for both.
 */
#include "scene/world/WaveFlagNode.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrame.h"
#include "model/GlobalData.h"
#include "model/WorldCityInfo.h"
#include "scene/world/TilePictures.h"

namespace
{
using Fields = std::vector<std::string>;

/** A castle that doesn't tell all four gets a flag too small to be seen. */
Fields fieldsOf(const char* column, const WorldCityInfo& tile, int level, int overrideId, Fields defaults)
{
    const ValueDict* castle = TilePictures::castleRow(level, TilePictures::isKings(tile), overrideId);
    Fields fields = CCCommonUtils::splitString(castle->getText(column), "|");
    // All or nothing: "a|1|2" has three fields where four are needed, so the defaults replace all
    // of it. This lets the callers index fields 0 to 3 unchecked.
    return fields.size() >= defaults.size() ? fields : defaults;
}

void hoist(Sprite* sprite, const Point& position, const std::string& x, const std::string& y,
           const std::string& scale)
{
    // Anchored at the middle of the left edge, a sprite keeps that edge in place whatever its
    // scale.
    sprite->setAnchorPoint({0, 0.5f});
    sprite->setScale(static_cast<float>(realOf(scale)));
    // The row's y counts from 64 above the given position: x "5" and y "-10" shift the sprite by
    // (5, 54).
    sprite->setPosition(position +
                        Point(static_cast<float>(integerOf(x)), static_cast<float>(integerOf(y) + 64)));
}
} // namespace

/** "picture|x|y|scale" */
Sprite* WaveFlagNode::createFlagPole(const Point& position, const WorldCityInfo& tile, int level,
                                     int overrideId)
{
    const Fields fields = fieldsOf("flagPole", tile, level, overrideId, {"1001_small", "0", "0", "0.01"});
    Sprite* pole = CCLoadSprite::createSprite(fields[0] + ".png");
    hoist(pole, position, fields[1], fields[2], fields[3]);
    return pole;
}

/** "x|y|scale|height", the last being room for the cloth to move in. */
Sprite* WaveFlagNode::createWaveFlag(const Point& position, const WorldCityInfo& tile, int level,
                                     int overrideId)
{
    const Fields fields = fieldsOf("waveFlag", tile, level, overrideId, {"0", "0", "0.01", "0"});
    SpriteFrame* frame = CCLoadSprite::loadResource(player().getFlagIconById(tile.flag));
    // Taken as a copy, so the added height doesn't change the frame itself.
    Rect cloth = frame->getRect();
    // A frame 40 high with a last field of "6" gives a sprite 46 high.
    cloth.size.height += static_cast<float>(integerOf(fields[3]));
    Sprite* flag = Sprite::createWithSpriteFrame(frame);
    flag->setTextureRect(cloth, frame->isRotated(), cloth.size);
    hoist(flag, position + Point(1, 0), fields[0], fields[1], fields[2]);
    return flag;
}
