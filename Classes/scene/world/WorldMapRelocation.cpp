/*
 * Plays the arrival and departure of a city on the world map and searches for ground that can take
 * a city. doTeleport changes the tile records at once, puts a temporary castle on the object layer
 * and gives it an action sequence that calls addCityMoveParticle and then finishTeleport, which
 * removes the castle and draws arrived tiles from their records. The castle's tag, its particle
 * batches and its entry in m_changingTiles go by the city's main index, so finishTeleport can
 * clear them from that alone. The search reads records and draws nothing.
 */
#include "scene/world/WorldMapView.h"

#include "Ext/CCLoadSprite.h"
#include "controller/ParticleController.h"
#include "controller/WorldController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueArray.h"
#include "engine/draw/Sprite.h"
#include "engine/tilemap/TileLayer.h"
#include "model/PlayerInfo.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/TileCanvas.h"
#include "scene/world/TilePictures.h"

#include <algorithm>

namespace
{
constexpr unsigned arrival = 1; // every other mode is a departure

// A city fades in above its place and drops there, or rises while it fades out.
constexpr Point hover = {0, 50};
constexpr float fadeTime = 0.25f;
constexpr float arrivalDelay = 2.5f;
constexpr float departureDelay = 2;
constexpr float burstTime = 1.5f;

constexpr int side = WorldController::kingdomSide;
constexpr int searchRings = 6;

/** The main one first. */
std::vector<unsigned> tilesOfCity(unsigned index)
{
    const Point main = WorldController::getPointByIndex(index);
    std::vector<unsigned> tiles;
    // An index of 0 stands for no tile and is left out, so at the map's edge the list can hold
    // fewer than four.
    for (const Point step : {Point(0, 0), Point(-1, 0), Point(-1, -1), Point(0, -1)})
        if (const int tile = WorldController::getIndexByPoint(main + step))
            tiles.push_back(tile);
    return tiles;
}

// Every tile of the city, the main one included, names the main tile as its parent.
void occupy(WorldCityInfo& tile, int mainIndex, const std::string& owner, int flag)
{
    tile.subType = WorldCityInfo::citySubType;
    tile.cityType = WorldCityType::city;
    tile.ownerName = owner;
    tile.flag = flag;
    tile.parentCityIndex = mainIndex;
}

void vacate(WorldCityInfo& tile)
{
    tile.subType = WorldCityInfo::noSubType;
    tile.cityType = WorldCityType::empty;
    tile.ownerName.clear();
    tile.parentCityIndex = -1;
}

// Only the pieces fade, while doTeleport moves the castle node, so the two timings have to agree:
// an arrival fades from 2.5 to 2.75 seconds and then drops, a departure fades and rises together
// from 2 to 2.25.
Node* createCastle(const ValueArray* pieces, bool arrives)
{
    Node* castle = Node::create();
    for (const TilePictures::Piece& piece : TilePictures::read(pieces))
    {
        Sprite* sprite = CCLoadSprite::createSprite(piece.frame);
        sprite->setPosition(piece.offset);
        sprite->setOpacity(arrives ? 0 : 255);
        sprite->runAction(Sequence::create(DelayTime::create(arrives ? arrivalDelay : departureDelay),
                                           FadeTo::create(fadeTime, arrives ? 255 : 0)));
        castle->addChild(sprite);
    }
    return castle;
}

BatchTagType effectOf(unsigned mode)
{
    return mode == arrival ? BatchTagType::CityMoveEffect : BatchTagType::CityMoveFullEffect;
}
} // namespace

void WorldMapView::doTeleport(unsigned mode, unsigned index, const std::string& owner, int flag)
{
    WorldController* world = WorldController::getInstance();
    if (index == 0 || index > static_cast<unsigned>(world->tileCount))
        return;
    const bool arrives = mode == arrival;
    const std::vector<unsigned> tiles = m_changingTiles[index] = tilesOfCity(index);
    for (const unsigned each : tiles)
    {
        WorldCityInfo& tile = TileCanvas::recordOf(each);
        // An arriving city's records are complete from here on and finishTeleport only draws them.
        // A departing city keeps its records for now, because its castle is still to be built from
        // the main one.
        if (arrives)
            occupy(tile, static_cast<int>(index), owner, flag);
        delUnderNode(each);
        if (m_groundLayer)
            m_groundLayer->revertTileGID(tile.cityTilePoint);
    }

    // Who leaves before the map has been told of his city has no castle to show.
    const int level = world->playerTileInfo[owner].level;
    // At level 0 the castle has no pieces, but its node is needed all the same: the sequence that
    // ends in finishTeleport runs on it.
    Node* castle =
        createCastle(level > 0 ? getNewCityArr(m_cityInfo[index], level, -1) : ValueArray::create(), arrives);
    m_objectLayer->addChild(castle, 0, static_cast<int>(index));
    const Point place = viewPointOf(index) + Point(0, halfTile.y);
    ValueArray* arguments = ValueArray::create();
    for (const unsigned number : {index, mode, 0u})
        arguments->add(BoxedInt::create(static_cast<int>(number)));
    auto* burst = ObjectCallback::create(this, &WorldMapView::addCityMoveParticle, arguments);
    auto* finish = ObjectCallback::create(this, &WorldMapView::finishTeleport, arguments);

    if (!arrives)
    {
        for (const unsigned each : tiles)
            vacate(m_cityInfo[each]);
        castle->setPosition(place);
        // The burst comes at 2 seconds, as the castle starts to rise, and finishTeleport at 2 +
        // 0.25 + 1.5 = 3.75.
        castle->runAction(Sequence::create(DelayTime::create(departureDelay), burst,
                                           MoveBy::create(fadeTime, hover), DelayTime::create(burstTime),
                                           finish));
        return;
    }
    for (int i = 1; i <= 4; ++i)
        if (ParticleSystem* particle = ParticleController::createParticle("CityMoveUI_" + std::to_string(i)))
        {
            particle->setPosition(place);
            addParticleToBatch(particle, getBatchTag(BatchTagType::CityMoveEffect, index));
        }
    castle->setPosition(place + hover);
    // The castle lands after 2.5 + 0.25 + 0.25 = 3 seconds, with the burst, and finishTeleport
    // follows at 4.5.
    castle->runAction(Sequence::create(DelayTime::create(arrivalDelay + fadeTime),
                                       MoveTo::create(fadeTime, place), burst, DelayTime::create(burstTime),
                                       finish));
}

// Territory buildings call this too. Their list has 1 in slot 1 for a building that comes, the
// same number as an arriving city.
void WorldMapView::addCityMoveParticle(RefObject* arguments)
{
    const unsigned index = static_cast<ValueArray*>(arguments)->getInt(0);
    const unsigned mode = static_cast<ValueArray*>(arguments)->getInt(1);
    // The gathering sparks share their tag with an arrival's burst, so they must go before the
    // loop; afterwards the burst would be deleted with them.
    if (mode == arrival)
        delBatchItem(BatchTagType::CityMoveEffect, index);
    for (int i = mode == arrival ? 4 : 0; i <= 6; ++i)
        if (ParticleSystem* particle = ParticleController::createParticle("CityMove_" + std::to_string(i)))
        {
            particle->setPosition(viewPointOf(index));
            particle->setAutoRemoveOnFinish(true);
            addParticleToBatch(particle, getBatchTag(effectOf(mode), index));
        }
}

void WorldMapView::finishTeleport(RefObject* arguments)
{
    const unsigned index = static_cast<ValueArray*>(arguments)->getInt(0);
    const unsigned mode = static_cast<ValueArray*>(arguments)->getInt(1);
    m_objectLayer->removeChildByTag(static_cast<int>(index));
    delBatchItem(effectOf(mode), index);
    if (mode == arrival)
        for (const unsigned each : tilesOfCity(index))
            if (WorldCityInfo* tile = WorldController::getInstance()->findTile(each))
                createCity(*tile);
    m_changingTiles.erase(index);
}

// Room for a city

/** Ring by ring, from the middles of a ring's sides towards its corners. */
unsigned WorldMapView::getBestLocIndex(int index)
{
    if (!WorldController::getInstance()->findTile(index) || isFourTileCanRelocate(index))
        return index;
    // Indices start at 1 and run row by row. If side were 100, index 205 would give x 4 and y 2,
    // and 1 + 4 + 2 * 100 leads back to 205.
    const int x = (index - 1) % side;
    const int y = (index - 1) / side;
    for (int ring = 1; ring <= searchRings; ++ring)
    {
        // Near an edge the ring is pressed against it, but y ± i and x ± i are not limited, so
        // isInMap has to reject them before their index is used.
        const int right = std::min(x + ring, side - 1);
        const int left = std::max(x - ring, 0);
        const int down = std::min(y + ring, side - 1);
        const int up = std::max(y - ring, 0);
        for (int i = 0; i <= ring; ++i)
        {
            const std::pair<int, int> candidates[] = {{right, y + i}, {right, y - i}, {left, y - i},
                                                      {left, y + i},  {x + i, down},  {x - i, down},
                                                      {x + i, up},    {x - i, up}};
            for (const auto& [column, row] : candidates)
            {
                const int candidate = 1 + column + row * side;
                if (WorldController::isInMap(column, row, side, side) && isFourTileCanRelocate(candidate))
                    return candidate;
            }
        }
    }
    // Nothing was found within six rings. The caller gets its own index back, so the result alone
    // doesn't prove that there is room.
    return index;
}

/** The tile and the one before it, in its row and in the next. */
bool WorldMapView::isFourTileCanRelocate(int index)
{
    // A remainder of 1 means the first column, where index - 1 would be the last tile of the row
    // before: with side 100, 200 next to 201. In the last row index + side lies beyond side *
    // side, which isCanRelocationTile refuses.
    return index % side != 1 && isCanRelocationTile(index) && isCanRelocationTile(index - 1) &&
           isCanRelocationTile(index + side - 1) && isCanRelocationTile(index + side);
}

bool WorldMapView::isCanRelocationTile(int index)
{
    const WorldCityInfo* tile =
        index >= 1 && index <= side * side ? WorldController::getInstance()->findTile(index) : nullptr;
    // A tile without a record counts as taken, since nothing is known about it.
    return tile && tile->cityType == WorldCityType::empty && tile->terrainType != "stop";
}
