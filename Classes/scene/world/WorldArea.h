#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/Geometry.h"
#include "engine/base/ValueDict.h"
#include "engine/files/JsonItem.h"

#include <map>
#include <string>
#include <vector>

class WorldCityInfo;
class WorldMapView;

/**
 * One reply to "world.get" on its way into the world's records. A worker turns its text into items; all else
 * happens on the GL thread, so the records need no lock.
 */
class WorldArea : public RefObject
{
public:
    /** The sides of the window of tiles that a whole area covers. */
    static constexpr int longSide = 26;
    static constexpr int shortSide = 11;

    explicit WorldArea(ValueDict* params);
    /** On any thread. Broken text has no items. */
    void parse();
    /** Gives the tiles that have to be drawn, the farthest from the area's centre first. */
    std::vector<unsigned> fillRecords(WorldMapView& view);

    const CCSafeObject<ValueDict> params;
    const int kingdomId;
    const unsigned stamp;
    const bool isWhole; // what it does not list is empty
    bool isParsed = false;

private:
    WorldCityInfo& reset(unsigned index, const WorldMapView& view);
    void takeItem(const JsonItem* item, WorldMapView& view);
    void cover(const JsonItem* item, const WorldCityInfo& main, const Point& first, int side,
               const WorldMapView& view);
    void offerToGuide(const WorldCityInfo& tile) const;
    int distanceOf(const Point& tile) const;
    void file(unsigned index, const Point& drawnWith);

    const Point m_centre;
    std::vector<std::string> m_pieces; // each a JSON array
    JsonRoot m_items;
    std::map<unsigned, int> m_distances; // of the tiles to draw
};
