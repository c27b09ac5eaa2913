/*
 * Turns one reply about a part of the map into tile records and a list of tiles to draw. The
 * constructor collects the reply's JSON texts, parse joins them into one array of items, and
 * fillRecords, which has to come after parse, writes the items into the WorldController's
 * cityInfo. Each tile written is also filed in m_distances, from which the drawing order is made.
 * Large objects are spread over all the tiles they cover, and free farms may be passed on to the
 * tutorial.
 */
#include "scene/world/WorldArea.h"

#include "Ext/Everyday.h"
#include "controller/GuideController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "model/GlobalData.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/WorldMapView.h"

#include <algorithm>
#include <cmath>

namespace
{
/** The server's kinds for the tiles that a large object covers; they count only for a border on them. */
constexpr int coveredKinds[] = {7, 8, 16, 17, 19, 22};
constexpr int throneSide = 3;

/** The tutorial's steps that send the player to a farm. */
constexpr const char* gatheringSteps[] = {"3031200", "3031300", "3400066"};

bool isWorthTaking(const JsonItem* item)
{
    const int kind = JsonItem::getInt(item, "t");
    if (std::ranges::count(coveredKinds, kind))
        return !JsonItem::getText(item, "tdirection").empty();
    // A city without a text in "o" is passed over.
    if (static_cast<WorldCityType>(kind) == WorldCityType::city)
        return !JsonItem::getText(item, "o").empty();
    if (static_cast<WorldCityType>(kind) != WorldCityType::monsterCamp)
        return true;
    const double now = WorldController::getInstance()->getTime();
    // The item's times are in seconds and the clock is in milliseconds, so "st" = 100 begins at
    // 100000. Both ends count as within the time.
    return now >= JsonItem::getDouble(item, "st") * 1000 && now <= JsonItem::getDouble(item, "rt") * 1000;
}
} // namespace

WorldArea::WorldArea(ValueDict* reply)
    : params(reply), kingdomId(reply->getInt("serverId", player().currentServerId)),
      stamp(static_cast<unsigned>(reply->getLong("timeStamp"))), isWhole(reply->getInt("t") == 0),
      m_centre(static_cast<float>(reply->getInt("x")), static_cast<float>(reply->getInt("y")))
{
    // The "points" are either an array of texts or a single text, and both end up in m_pieces.
    const ValueArray* pieces = reply->getArray("points");
    if (!pieces)
        m_pieces.push_back(reply->getText("points"));
    for (int i = 0; pieces && i < pieces->count(); ++i)
        m_pieces.push_back(pieces->getText(i));
}

void WorldArea::parse()
{
    std::string items;
    for (const std::string& piece : m_pieces)
    {
        // A piece such as "[]" holds no items, and joining it would leave a stray comma.
        if (piece.size() <= 2)
            continue;
        if (!items.empty())
            items += ',';
        // Drops the brackets, so "[1,2]" and "[3]" become "[1,2,3]". This relies on each piece
        // starting and ending with its bracket.
        items.append(piece, 1, piece.size() - 2);
    }
    const std::string text = m_pieces.size() == 1 ? m_pieces.front() : '[' + items + ']';
    LOG_INFO("%s", text.c_str());
    m_items = JsonItem::parse(text);
}

std::vector<unsigned> WorldArea::fillRecords(WorldMapView& view)
{
    WorldController* world = WorldController::getInstance();
    // Clearing comes before the items are taken, or it would wipe what they wrote. In an area that
    // isn't whole, tiles that aren't listed keep their records.
    if (isWhole)
        for (const unsigned index :
             WorldMapView::getCurrentTile(m_centre, longSide, shortSide, world->mapWidth))
        {
            WorldCityInfo& tile = reset(index, view);
            // These four are cleared just here; takeItem goes through reset alone.
            tile.territoryAllianceId.clear();
            tile.territoryDirection.clear();
            tile.holdZoneInfo.resetData();
            tile.denseFog.resetData();
            file(index, tile.cityTilePoint);
        }
    world->resetNineCityType(dynamic_cast<BoxedValue*>(params->get("ninePointIds")));
    // Text that gave no array adds nothing, but a whole area has been cleared by then all the
    // same.
    for (int i = 0; JsonItem::isArray(m_items) && i < JsonItem::getSize(m_items); ++i)
        takeItem(JsonItem::getItem(m_items, i), view);

    // Negated distances make an ascending sort put the farthest first, with ties going by index:
    // tiles 10, 11 and 12 at distances 3, 7 and 3 come out as 11, 10, 12.
    std::vector<std::pair<int, unsigned>> byDistance;
    for (const auto& [index, distance] : m_distances)
        byDistance.emplace_back(-distance, index);
    std::ranges::sort(byDistance);
    std::vector<unsigned> tiles;
    for (const auto& [distance, index] : byDistance)
        tiles.push_back(index);
    return tiles;
}

/** An item tells only what is there, not what has gone. */
WorldCityInfo& WorldArea::reset(unsigned index, const WorldMapView& view)
{
    WorldCityInfo& tile = WorldController::getInstance()->cityInfo[index];
    tile.setInfo(index, kingdomId, view.m_map);
    tile.ownerName.clear();
    tile.parentCityIndex = -1;
    tile.subType = WorldCityInfo::noSubType;
    return tile;
}

void WorldArea::takeItem(const JsonItem* item, WorldMapView& view)
{
    const int index = JsonItem::getInt(item, "i");
    // Valid indices run from 1 to tileCount, and this check keeps others out of the records.
    if (index < 1 || index > WorldController::getInstance()->tileCount || !isWorthTaking(item))
        return;
    WorldCityInfo& tile = reset(index, view);
    tile.setInfo(item, false, kingdomId);
    view.hideSameBoard(index);
    file(index, tile.cityTilePoint);
    offerToGuide(tile);

    const auto kind = static_cast<WorldCityType>(JsonItem::getInt(item, "t"));
    // The throne's square lies around the map's centre: a centre of (600, 600) would give (599,
    // 599) to (601, 601). For a four-grid object the main tile is the last of the square: (10, 10)
    // covers (9, 9), (10, 9), (9, 10) and itself.
    if (kind == WorldCityType::throne)
        cover(item, tile, WorldController::centreTile - Point(1, 1), throneSide, view);
    else if (WorldController::isFourGrid(kind) && tile.cityType != WorldCityType::empty) // it has not expired
        cover(item, tile, tile.cityTilePoint - Point(1, 1), 2, view);
}

/** Fills the square of a large object, from its top tile on. */
void WorldArea::cover(const JsonItem* item, const WorldCityInfo& main, const Point& first, int side,
                      const WorldMapView& view)
{
    WorldController* world = WorldController::getInstance();
    for (int i = 0; i < side * side; ++i)
    {
        // Goes row by row: with a side of 3, i = 5 is the tile at (2, 1) from the first.
        const int index = WorldController::getIndexByPoint(
            first + Point(static_cast<float>(i % side), static_cast<float>(i / side)));
        if (index == 0)
            continue;
        // takeItem has filled the main tile already, so only the others are reset and filled here.
        if (index != main.cityIndex)
            reset(index, view).setInfo(item, side != throneSide, kingdomId);
        // Has to follow reset, which sets the parent to -1. The main tile becomes its own parent.
        world->cityInfo[index].parentCityIndex = main.cityIndex;
        // Measured from the main tile, so the whole object shares one distance, replacing any
        // filed for these tiles before.
        file(index, main.cityTilePoint);
    }
}

/** The tutorial points at the nearest free farm. */
void WorldArea::offerToGuide(const WorldCityInfo& tile) const
{
    if (tile.cityType != WorldCityType::resource || tile.resourceType != WorldResourceType::food ||
        !tile.ownerName.empty())
        return;
    GuideController* guide = GuideController::share();
    if (!std::ranges::count(gatheringSteps, guide->getCurrentId()))
        return;

    ValueArray* found = guide->m_guideTiles;
    const WorldCityInfo* last =
        found->count() > 0 ? WorldController::getInstance()->findTile(found->getInt(found->count() - 1))
                           : nullptr;
    // A farm at the end of the list is replaced by a nearer one, so distance 7 displaces 12 and a
    // tie changes nothing. If the list is empty or ends with something else, the farm is appended.
    if (!last || last->cityType != WorldCityType::resource)
        found->add(BoxedInt::create(tile.cityIndex));
    else if (distanceOf(tile.cityTilePoint) < distanceOf(last->cityTilePoint))
        found->set(found->count() - 1, BoxedInt::create(tile.cityIndex));
}

int WorldArea::distanceOf(const Point& tile) const
{
    // Counts steps along both axes: from (100, 100) to (103, 98) is 5. The cap keeps the value
    // within the range of an int.
    return static_cast<int>(std::min(std::abs(tile.x - m_centre.x) + std::abs(tile.y - m_centre.y), 1e6f));
}

void WorldArea::file(unsigned index, const Point& drawnWith)
{
    // A tile filed twice keeps its latest distance and is listed once.
    m_distances[index] = distanceOf(drawnWith);
}
