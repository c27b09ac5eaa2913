/*
 * Plays on the map what has happened to a march, as told by its displayState. playMarchEvent() is
 * the way in: a battle gets its figures through placeBattle(), while other events remove the march
 * and then change a tile, through occupyTarget() for an arrival or changeTileOf() for the rest. A
 * finished event is reset to none so that it is not played twice. Marches that stay get a flag
 * tagged with their marchTag, by which it is found and removed again.
 */
#include "scene/world/WorldMapView.h"

#include "Ext/CCLoadSprite.h"
#include "controller/WorldController.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/tilemap/TileLayer.h"
#include "scene/world/MarchFigures.h"

#include <algorithm>

// What the pushes leave for the map to play of a march, and the flags of those that stay.

using MarchFigures::isOneOf;
using MarchFigures::toMiddleOfFour;

namespace
{
using Kind = WorldCityType;

// Ownership is asked first, so the player's own march never gets the alliance's flag.
const char* flagOf(const MarchInfo& march)
{
    if (march.isOwn())
        return "world_occupy_self.png";
    return march.ownerType == WorldRelation::ally ? "world_occupy_alliance.png" : "world_occupy_other.png";
}

/** Many gather in a super mine at once: only the player's own get a flag. */
bool gathersInMine(const MarchInfo& march, const WorldCityInfo& tile)
{
    return march.isOwn() && tile.cityType == Kind::superMine &&
           tile.superMineInfo.state == AAreaState::depleting;
}

/** Who has driven the march off, or come right behind it, holds the tile by now. */
bool isHeldByAnother(int index, const MarchInfo& march)
{
    return std::ranges::any_of(WorldController::getInstance()->marchInfo,
                               [&](const auto& entry)
                               {
                                   const MarchInfo& other = entry.second;
                                   // The march itself is left out by its uuid. The index alone
                                   // does not settle the place, so the server has to match too.
                                   return other.uuid != march.uuid && other.endPointIndex == index &&
                                          other.stateType == MarchState::staying &&
                                          other.serverId == march.serverId;
                               });
}

// Changes the data only; callers redraw the tile afterwards. subTypeText stays, and a camp has to
// clear it separately.
void vacate(WorldCityInfo& tile, Kind kind)
{
    tile.ownerName.clear();
    tile.subType = WorldCityInfo::noSubType;
    tile.cityType = kind;
}
} // namespace

void WorldMapView::playMarchEvent(MarchInfo& march, Node* sprite)
{
    if (march.displayState == MarchDisplay::inBattle)
        return;
    // The march keeps its entry here and loses only its line. From then on the state is inBattle,
    // and further calls return above until another event is set.
    if (march.displayState == MarchDisplay::startBattle)
    {
        removeRouteLine(march.marchTag);
        placeBattle(march);
        return;
    }
    removeMarch(march, sprite, true);
    // Must come before the state is reset below, since changeTileOf() reads the event from it. If
    // occupyTarget() fails the state stays at occupy, and a later call tries again.
    if (march.displayState != MarchDisplay::occupy)
        changeTileOf(march);
    else if (!occupyTarget(march))
        return; // its tile has not come yet
    march.displayState = MarchDisplay::none;
}

void WorldMapView::placeBattle(MarchInfo& march)
{
    if (Node* sprite = createSpriteByMethod(march))
    {
        // A march on its way back has the tile it has just left as its start.
        const int tile =
            march.stateType == MarchState::returning ? march.startPointIndex : march.endPointIndex;
        const Point outline = WorldController::getCrossPointAtCity(march, -1);
        sprite->setTag(march.marchTag);
        // An x of -1 means that no crossing with the city's outline was found. Such a march, like
        // a peaceful one, stands on the tile's own point instead of at the edge.
        sprite->setPosition(outline.x != -1 && !march.isPeaceful() ? outline
                                                                   : viewPointOf(tile, march.serverId));
    }
    // Set even if no figure could be made, so that the start is not tried over and over.
    march.displayState = MarchDisplay::inBattle;
}

// False asks for another try and is given only for resources and super mines. For any other
// target, even a camp on a tile that is not loaded, the event counts as done.
bool WorldMapView::occupyTarget(const MarchInfo& march)
{
    WorldController* world = WorldController::getInstance();
    const unsigned index = march.endPointIndex;
    WorldCityInfo* tile = world->findTile(index);
    if (march.targetType == Kind::camp && tile)
    {
        delUnderNode(index);
        tile->cityType = Kind::camp;
        tile->subType = WorldCityInfo::campSubType;
        // Ties the camp to its march; releaseTarget() empties it again.
        tile->subTypeText = march.uuid;
        addCampNode(index);
    }
    if (!isOneOf(march.targetType, {Kind::resource, Kind::superMine}))
        return true;

    const bool isMine = march.targetType == Kind::superMine;
    // The tile must already show what the march came for: a resource must still be one, and a mine
    // must be worked by the player's own march.
    if (!tile || (isMine ? !gathersInMine(march, *tile) : tile->cityType != Kind::resource))
        return false;
    delUnderNode(index);
    // A mine covers four tiles, so its flag moves from the index's own tile to the middle of them.
    addMarchFlag(march, isMine ? toMiddleOfFour : Point());
    if (march.isOwn())
        world->selfMarchByTile[index] = march.uuid;
    createCity(*tile);
    return true;
}

/** A tile that is not loaded comes from the server as it now is. */
void WorldMapView::changeTileOf(const MarchInfo& march)
{
    const MarchDisplay event = march.displayState;
    // A release takes the flag from resources, mines and monster camps; a depletion only from
    // resources.
    const bool losesFlag =
        event == MarchDisplay::release
            ? isOneOf(march.targetType, {Kind::resource, Kind::superMine, Kind::monsterCamp})
            : event == MarchDisplay::deplete && march.targetType == Kind::resource;
    // Done before the tile is looked up, so that the flag goes even if the tile is not loaded.
    if (Node* flag = losesFlag ? m_marchMarkBatch->getChildByTag(march.marchTag) : nullptr)
        flag->removeFromParent();

    // Clearing fog begins where the march arrives. The other events concern the tile stored as its
    // start.
    const unsigned index =
        event == MarchDisplay::startClearingFog ? march.endPointIndex : march.startPointIndex;
    WorldCityInfo* tile = WorldController::getInstance()->findTile(index);
    if (!tile)
        return;
    switch (event)
    {
    case MarchDisplay::release:
        // If another march already stays on the resource, the owner's name in the tile is that
        // one's and must not be wiped.
        if (march.targetType != Kind::resource || !isHeldByAnother(tile->cityIndex, march))
            releaseTarget(march.targetType, *tile);
        break;
    case MarchDisplay::deplete:
        if (march.targetType != Kind::resource)
            break;
        vacate(*tile, Kind::empty);
        delUnderNode(index);
        break;
    case MarchDisplay::startHolding:
        addHoldingNode(index);
        break;
    case MarchDisplay::zoneHeld:
    case MarchDisplay::zoneGivenUp:
    case MarchDisplay::zoneChanged:
        // The old owner is wiped first, so that the refresh does not work with a stale name.
        vacate(*tile, Kind::empty);
        onRefreshHoldZone(index);
        break;
    case MarchDisplay::fogGivenUp:
        vacate(*tile, Kind::fogged);
        addUnderNode(index);
        break;
    case MarchDisplay::startClearingFog:
        vacate(*tile, Kind::fogged);
        addCampNode(index);
        removeDenseSprite(index);
        break;
    case MarchDisplay::fogCleared:
        // Passing the tile's own type keeps it: only the owner and the subtype are cleared.
        vacate(*tile, tile->cityType);
        doClearDenseFogEnd(index);
        break;
    default:
        break;
    }
}

void WorldMapView::releaseTarget(WorldCityType kind, WorldCityInfo& tile)
{
    if (kind == Kind::camp)
    {
        delUnderNode(tile.cityIndex);
        vacate(tile, Kind::empty);
        tile.subTypeText.clear();
        // Puts back the ground that the camp had changed. It needs the tile's point, which
        // vacate() leaves alone.
        m_groundLayer->revertTileGID(tile.cityTilePoint);
        rmCampNode(tile.cityIndex);
    }
    else if (isOneOf(kind, {Kind::resource, Kind::superMine}))
    {
        // The resource itself remains, so its type and subtype stay and it is only drawn again
        // without an owner.
        tile.ownerName.clear();
        createCity(tile);
    }
    else if (kind == Kind::monsterCamp)
        tile.ownerName.clear();
}

void WorldMapView::flagStayingMarch(const MarchInfo& march)
{
    const bool explores = march.targetType == Kind::monsterCamp && march.isOwn();
    if (!explores && !isOneOf(march.targetType, {Kind::resource, Kind::superMine}))
        return;
    const WorldCityInfo* tile = WorldController::getInstance()->findTile(march.endPointIndex);
    if (!tile)
        return;
    // The tile's present type decides here, not the march's target. An explorer's flag stands 128
    // higher than a gatherer's.
    if (tile->cityType == Kind::resource)
        addMarchFlag(march, {0, explores ? 128.f : 0});
    else if (gathersInMine(march, *tile))
        addMarchFlag(march, toMiddleOfFour);
}

void WorldMapView::addMarchFlag(const MarchInfo& march, const Point& offset)
{
    // One flag for each march: a second call changes nothing, even with another offset. This lets
    // an arrival and a later refresh both ask for it.
    if (m_marchMarkBatch->getChildByTag(march.marchTag))
        return;
    Sprite* flag = CCLoadSprite::createSprite(flagOf(march));
    // The foot of the flag stands on the point, so scaling does not shift it.
    flag->setAnchorPoint({0.5f, 0});
    flag->setScale(labelScale);
    flag->setPosition(viewPointOf(march.endPointIndex, march.serverId) + offset);
    m_marchMarkBatch->addChild(flag, 0, march.marchTag);
}
