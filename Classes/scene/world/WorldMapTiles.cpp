/*
 * Draws the world map's tiles, takes them away again and keeps them current from frame to frame. A
 * tile's record goes through createCity, which first releases what stood there and then builds it
 * anew, so a tile can be drawn repeatedly. What is drawn is filed under the tile's index, and is
 * found by it for removal. The list of drawn tiles, oldest first, limits the objects and protects
 * its tiles when distant records are forgotten. The per-frame methods redraw a tile only when its
 * state has changed.
 */
#include "scene/world/WorldMapView.h"

#include "Ext/CCBatchNode.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelBatch.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/QJSkeletonBatchLayer.h"
#include "controller/PopupViewController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/Sprite.h"
#include "engine/particle/ParticleBatchNode.h"
#include "engine/particle/ParticleSystem.h"
#include "engine/tilemap/TileLayer.h"
#include "model/GlobalData.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/WorldArea.h"

#include <algorithm>
#include <cmath>
#include <set>

namespace
{
constexpr int bareGround = 138; // the tile under what is built

// Beyond the first number of objects the oldest go, until the second is left.
constexpr size_t mostObjects = 700;
// Going well below the limit means that not every new object causes a trimming. With 701 in the
// list, 101 go, and the new one makes 601.
constexpr size_t objectsAfterTrimming = 600;

constexpr float rememberedReach = 48; // tiles from the window's centre, along each axis
constexpr double longestCountdown = 5 * 24 * 3600;

/** One picture serves the four sides of a tile. */
struct Side
{
    char letter;
    Point flip;
};
// The factors scale the picture, which as it stands shows the top side: -1 for x mirrors it for
// the left, -1 for y for the right, and both for the bottom.
constexpr Side sides[] = {{'l', {-1, 1}}, {'r', {1, -1}}, {'t', {1, 1}}, {'b', {-1, -1}}};

enum class Drawing
{
    none,
    ground,
    onBareGround,
    object
};

// Kinds on bare ground have their ground tile replaced, while objects leave it as it is. Both go
// into the list of drawn tiles, but plain ground does not.
Drawing drawingOf(WorldCityType kind)
{
    using enum WorldCityType;
    switch (kind)
    {
    case empty:
        return Drawing::ground;
    case fogged:
    case city:
    case camp:
    case resource:
    case monsterCamp:
        return Drawing::onBareGround;
    case monster:
    case throne:
    case trebuchet:
    case fortress:
    case boss:
    case superMine:
    case tower:
    case warehouse:
    case banner:
        return Drawing::object;
    default:
        return Drawing::none;
    }
}

bool isMonster(const WorldCityInfo& tile)
{
    return tile.cityType == WorldCityType::monster || tile.cityType == WorldCityType::boss;
}

/** Above the throne and its trebuchets. */
std::string countdownText(const WorldActivityInfo& fight, WorldCityType kind)
{
    const WorldController* world = WorldController::getInstance();
    const WorldActivityState state =
        world->getKingActivityState(fight.openTime, fight.startTime, fight.endTime);
    const bool isRunning = state == WorldActivityState::running;
    // The times are in milliseconds and the text counts whole seconds, so 90500 left gives 90. A
    // moment that has passed gives 0 and not a negative number.
    const double left =
        std::floor(std::max(0.0, ((isRunning ? fight.endTime : fight.startTime) - world->getTime()) / 1000));
    // The empty text blanks the label: without a fight, for a trebuchet once the fight runs, and
    // for a fight announced more than 432000 seconds ahead.
    if (state == WorldActivityState::none || (isRunning && kind == WorldCityType::trebuchet) ||
        (state == WorldActivityState::announced && left > longestCountdown))
        return {};
    return CCCommonUtils::timeLeftToCountDown(static_cast<int>(integerOf(left)), ":");
}

/** A tile takes its particles off their batches, but not off these lists. */
void forgetRemoved(WorldMapView::ParticleGroup& group)
{
    for (auto& [tag, particles] : group.byTag)
        std::erase_if(particles, [](const auto& particle) { return !particle->getParent(); });
    std::erase_if(group.byTag, [](const auto& entry) { return entry.second.empty(); });
}

void removeAll(WorldMapView::ParticleGroup& group)
{
    for (const auto& [tag, particles] : group.byTag)
        for (ParticleSystem* particle : particles)
            particle->removeFromParent();
    for (ParticleBatchNode* batch : group.batches)
        batch->removeFromParent();
    group = {};
}
} // namespace

Point WorldMapView::viewPointOf(const WorldCityInfo& tile) const
{
    return m_map->getViewPointByTilePoint(tile.cityTilePoint, tile.serverId);
}

Point WorldMapView::viewPointOf(unsigned index, int kingdomId) const
{
    return m_map->getViewPointByTilePoint(WorldController::getPointByIndex(index), kingdomId);
}

// One tile

void WorldMapView::createCity(WorldCityInfo& tile)
{
    const int index = tile.cityIndex;
    if (index == 0)
        return; // nothing is known of it
    // The lines come before the early returns, as they may have to change even where no object is
    // drawn.
    drawTerritoryLines(tile);
    // A throne is drawn once, from the tile that is its own parent. Its other tiles return before
    // anything is released.
    if (tile.cityType == WorldCityType::throne && index != tile.parentCityIndex)
        return;
    // Releasing first keeps a second call from doubling the objects, and gives the ground its own
    // tile back before bare ground is laid again.
    releaseCity(tile);
    // A monster that has just lost its last fight still has to be seen dying.
    if (isMonster(tile) && tile.fieldMonsterInfo.currentHp == 0 && !tile.fieldMonsterInfo.isHpChanged)
        return;

    const Drawing drawing = drawingOf(tile.cityType);
    if (drawing == Drawing::none)
        return;
    if (drawing == Drawing::onBareGround && m_groundLayer)
        m_groundLayer->setTileGID(bareGround, tile.cityTilePoint);
    addEdgeLights(tile);
    if (drawing != Drawing::ground)
        rememberObject(index);
    addUnderNode(index);
}

// Clears the tile's objects and its ground, but leaves the territory lines and the entry in
// m_drawnTiles to the callers. The record stays too, so the tile can be drawn again from it.
void WorldMapView::releaseCity(WorldCityInfo& tile)
{
    const unsigned index = tile.cityIndex;
    delUnderNode(index);
    delBatchItem(BatchTagType::AllianceFlagParticle, index);
    rmOtherHoldedNode(index);
    rmCampNode(index);
    rmMyHoldedNode(index);
    checkAddDenseSprite(index);
    if (m_groundLayer)
        m_groundLayer->revertTileGID(tile.cityTilePoint);
}

/** The direction is a number, which is 1 where the territory's name stands, then "_" and the sides. */
void WorldMapView::drawTerritoryLines(const WorldCityInfo& tile)
{
    // The old lines and name go before the test for an empty direction, so a tile that has lost
    // its territory loses them too.
    const int index = tile.cityIndex;
    m_territoryBorderLayer->removeChildByTag(index);
    m_territoryNameLayer->removeChildByTag(index);
    if (tile.territoryDirection.empty())
        return;
    hideSameBoard(index);
    // "1_lt" gives the name and lines on the left and top, "0_rb" only lines and "1" only the
    // name. A text of more than two parts draws nothing.
    const std::vector<std::string> parts = CCCommonUtils::splitString(tile.territoryDirection, "_");
    if (parts.empty() || parts.size() > 2)
        return;
    const bool isOwn = tile.territoryAllianceId == player().getAllianceId();
    const Point middle = viewPointOf(tile);

    if (parts.size() == 2 && parts[1].find_first_of("lrtb") != std::string::npos)
    {
        Node* lines = Node::create();
        for (const Side& side : sides)
        {
            if (parts[1].find(side.letter) == std::string::npos)
                continue;
            Sprite* line =
                CCLoadSprite::createSprite(isOwn ? "allianceLine_blue.png" : "allianceLine_red.png");
            line->setPosition(middle);
            line->setScale(side.flip.x, side.flip.y);
            line->setOpacity(isOwn ? 125 : 175);
            lines->addChild(line);
        }
        m_territoryBorderLayer->addChild(lines, 0, index);
    }

    if (integerOf(parts[0]) != 1)
        return;
    const std::string abbreviation = tile.territoryAbbr.empty() ? "" : "(" + tile.territoryAbbr + ")";
    CCLabelQJTTF* name = CCLabelQJTTF::create(abbreviation + tile.territoryName, 20);
    name->setColor(isOwn ? Color3B(138, 181, 177) : Color3B(227, 158, 158));
    name->setPosition(middle - Point(0, halfTile.y));
    name->setVisible(false); // until a finger is on the map
    m_territoryNameLayer->addChild(name, 0, index);
}

void WorldMapView::addEdgeLights(const WorldCityInfo& tile)
{
    const WorldController* world = WorldController::getInstance();
    const auto x = static_cast<int>(tile.cityTilePoint.x);
    const auto y = static_cast<int>(tile.cityTilePoint.y);
    const bool endsRow = x == 0 || x == world->mapWidth - 1;
    const bool endsColumn = y == 0 || y == world->mapHeight - 1;
    if (!endsRow && !endsColumn)
        return;
    // On the normal map a corner gets four items and any other border tile two. On other maps
    // nothing is lit for a neighbour, which leaves two and one.
    const bool hasNeighbours = world->currentMapType == MapType::normal;
    addBatchItem(BatchTagType::EdgeLight, tile.cityIndex);
    if (endsRow && endsColumn)
    {
        addBatchItem(BatchTagType::CornerEdgeLight, tile.cityIndex);
        if (hasNeighbours)
            addBatchItem(BatchTagType::NeighbourCornerEdgeLight, tile.cityIndex);
    }
    if (hasNeighbours)
        addBatchItem(BatchTagType::NeighbourEdgeLight, tile.cityIndex);
}

// Keeps each index once, in the order of drawing, so a tile drawn again becomes the newest. Those
// trimmed lose their pictures but not their records.
void WorldMapView::rememberObject(unsigned index)
{
    if (m_drawnTiles.size() > mostObjects)
        while (m_drawnTiles.size() > objectsAfterTrimming)
        {
            WorldCityInfo* oldest = WorldController::getInstance()->findTile(m_drawnTiles.front());
            m_drawnTiles.pop_front();
            // createCity has already laid the ground and lights of the tile being drawn, so
            // releasing it here would undo them, even if it was the oldest.
            if (oldest && oldest->cityIndex != static_cast<int>(index))
                releaseCity(*oldest);
        }
    m_drawnTiles.remove(index);
    m_drawnTiles.push_back(index);
}

// Many tiles

/** Before the first tile of another kingdom is drawn. */
void WorldMapView::clearAllTiles()
{
    m_needClearAll = false;
    removeAll(m_commonParticles);
    removeAll(m_flagParticles);
    // Not all of them lie in the layers below: castle skins have batches of their own.
    for (const auto& [index, nodes] : m_underNodes)
        for (Node* node : nodes)
            node->removeFromParent();
    m_underNodes.clear();
    m_heroIcons.clear();
    for (Node* layer : std::initializer_list<Node*>{
             m_flagParticleLayer, m_allianceFlagBatch, m_marchMarkBatch, m_tileBatch, m_waveFlagBatch,
             m_constructionLayer, m_flagLayer, m_buildingBatch, m_labelBatch, m_outlinedLabelBatch,
             m_nameLayer, m_abbreviationLayer, m_territoryNameLayer, m_monsterSkeletonLayer,
             m_bossSkeletonLayer, m_shadowBatch, m_winNumberLayer, m_winNumberBatch})
        layer->removeAllChildren();
    // Tiles with bare ground are on m_drawnTiles, so the list tells which ones to revert and may
    // be cleared only afterwards.
    if (m_groundLayer)
        for (const unsigned index : m_drawnTiles)
            m_groundLayer->revertTileGID(WorldController::getPointByIndex(index));
    m_drawnTiles.clear();
    onShowMarkLine();
}

/**
 * Else a long journey would end with the whole kingdom in memory. What is drawn stays, as whoever comes back
 * sees it at once. Never while something open may show one.
 */
void WorldMapView::forgetFarTiles()
{
    const PopupViewController* popups = PopupViewController::getInstance();
    if (getOpenRing() || !m_clickedTiles.empty() || !m_changingTiles.empty() ||
        (m_infoPopupLayer && m_infoPopupLayer->getChildrenCount() > 0) || popups->getCurrViewCount() > 0 ||
        popups->getGoBackViewCount() > 0)
        return;
    const Point origin = m_map->getViewPointByTilePoint({0, 0});
    const auto isFar = [&](unsigned index, const WorldCityInfo& tile)
    {
        Point place = WorldController::getPointByIndex(index);
        // An index gives a place only inside its own kingdom, so a neighbour's tile is measured
        // from where it lies on the map. A record with index 0 is judged by its key.
        if (tile.cityIndex != 0 && tile.serverId != player().currentServerId)
        {
            // As if this kingdom's rows and columns went on into its neighbour
            const Point away = viewPointOf(tile) - origin;
            // This undoes the diamond layout, where x - y counts half widths to the right and x +
            // y half heights down. A tile 12 half widths left of the origin and 2 half heights up
            // gets x = (-12 - 2) / 2 = -7 and y = (12 - 2) / 2 = 5.
            place =
                Point(away.x / halfTile.x - away.y / halfTile.y, -away.x / halfTile.x - away.y / halfTile.y) /
                2;
        }
        place -= m_map->m_layoutCenterTile;
        return std::abs(place.x) > rememberedReach || std::abs(place.y) > rememberedReach;
    };

    const std::set<unsigned> drawn(m_drawnTiles.begin(), m_drawnTiles.end());
    // The owners of the tiles that are kept decide below whose playerTileInfo stays. The player's
    // own stays in any case.
    std::set<std::string> owners = {player().name};
    for (auto next = m_cityInfo.begin(); next != m_cityInfo.end();)
    {
        const auto entry = next++;
        if (drawn.contains(entry->first) || !isFar(entry->first, entry->second))
        {
            if (!entry->second.ownerName.empty())
                owners.insert(entry->second.ownerName);
            continue;
        }
        if (entry->second.cityIndex != 0)
            forgetTile(entry->second);
        m_cityInfo.erase(entry);
    }
    std::erase_if(WorldController::getInstance()->playerTileInfo,
                  [&owners](const auto& owner) { return !owners.contains(owner.first); });
    forgetRemoved(m_commonParticles);
    forgetRemoved(m_flagParticles);
}

// For a tile that is not in m_drawnTiles, as that list is not touched here. Besides releasing the
// tile, it removes what releaseCity leaves, and it has to run before the record is erased.
void WorldMapView::forgetTile(WorldCityInfo& tile)
{
    const int index = tile.cityIndex;
    tile.cityType = WorldCityType::empty;
    releaseCity(tile);
    if (tile.holdZoneInfo.isHolding())
    {
        tile.holdZoneInfo.resetData();
        addHoldingNode(index); // which takes its marks away
    }
    m_territoryBorderLayer->removeChildByTag(index);
    m_territoryNameLayer->removeChildByTag(index);
    m_towerRangeLayer->removeChildByTag(index);
    m_underNodes.erase(index);
    m_heroIcons.erase(index);
}

// Each frame

void WorldMapView::endShieldsAndFires()
{
    WorldController* world = WorldController::getInstance();
    const double now = world->getTime();
    for (auto& entry : world->playerTileInfo)
    {
        PlayerTileInfo& owner = entry.second;
        const auto endIfOver = [&](double& endTime, BatchTagType item)
        {
            // Both 0 and 1 mean that there is nothing to end. The 0 set below makes sure that an
            // end is acted on once and not in every later frame.
            if (endTime <= 1 || endTime >= now)
                return false;
            delBatchItem(item, owner.cityIndex);
            endTime = 0;
            return true;
        };
        // The shield has hidden the lesser one.
        if (endIfOver(owner.protectTime, BatchTagType::Protection) && owner.resourceProtectTime > now)
            addBatchItem(BatchTagType::ResourceProtection, owner.cityIndex);
        // If the shield ended at 5000, the lesser one ends at 9000 and it is now 6000, the lesser
        // one was added above and stays. Had it ended at 5500, it would not be added, and its time
        // would become 0 here.
        endIfOver(owner.resourceProtectTime, BatchTagType::ResourceProtection);
        endIfOver(owner.fireTime, BatchTagType::CityFire);
    }
}

void WorldMapView::refreshWindow()
{
    WorldController* world = WorldController::getInstance();
    if (m_window.empty() || m_windowCentre != m_map->m_layoutCenterTile)
    {
        m_windowCentre = m_map->m_layoutCenterTile;
        m_window = getCurrentTile(m_windowCentre, WorldArea::longSide, WorldArea::shortSide, world->mapWidth);
    }
    for (const unsigned index : m_window)
    {
        WorldCityInfo* tile = world->findTile(index);
        if (!tile)
            continue;
        if (isMonster(*tile))
            refreshMonsterTile(*tile);
        else if (tile->cityType == WorldCityType::throne || tile->cityType == WorldCityType::trebuchet)
            refreshThroneTile(*tile);
    }
    // Stored only after the loop, because refreshThroneTile compares with the old state. Stored
    // earlier, it would let the first tile redraw and leave the others as they were.
    m_kingActivityState = static_cast<int>(world->getKingActivityStateByType(WorldActivityType::throne));
}

void WorldMapView::refreshMonsterTile(WorldCityInfo& tile)
{
    if (tile.timedEndTime < WorldController::getInstance()->getTime())
    {
        // The record stays behind as an empty tile, so isMonster is false for it and the next
        // frame passes it by.
        releaseCity(tile);
        delBatchItem(BatchTagType::MonsterIdle, tile.cityIndex);
        delBatchItem(BatchTagType::MonsterIdleExtra, tile.cityIndex);
        tile.subType = WorldCityInfo::noSubType;
        tile.cityType = WorldCityType::empty;
        tile.parentCityIndex = -1;
    }
    else if (tile.fieldMonsterInfo.isHpChanged)
    {
        // The flag is lowered only after the drawing, because createCity reads it: with currentHp
        // at 0 and the flag down, the monster would vanish before its last fight was seen.
        createCity(tile);
        tile.fieldMonsterInfo.isHpChanged = false;
    }
}

void WorldMapView::refreshThroneTile(WorldCityInfo& tile)
{
    const WorldController* world = WorldController::getInstance();
    const auto fight = world->worldActivities.find(WorldActivityType::throne);
    if (fight == world->worldActivities.end() || !WorldController::isInSelfServer(tile.serverId))
        return;
    if (static_cast<int>(fight->second.state) != m_kingActivityState)
        createCity(tile);
    // Only a tile that is its own parent has its countdown renewed, and this happens in each
    // frame, not just when the state changes.
    if (tile.cityIndex != tile.parentCityIndex)
        return;
    if (auto* label = dynamic_cast<CCLabelQJTTF*>(m_nameLayer->getChildByTag(tile.cityIndex)))
        label->setString(countdownText(fight->second, tile.cityType));
}
