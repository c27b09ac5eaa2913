#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"
#include "model/DrillsInfo.h"
#include "model/FavoriteTile.h"
#include "model/MarchInfo.h"
#include "model/PlayerTileInfo.h"
#include "model/ServerListInfo.h"
#include "model/TreasureInfo.h"
#include "model/WorldActivityInfo.h"
#include "model/WorldCityInfo.h"

#include <map>
#include <string>
#include <utility>
#include <vector>

/**
 * The members of `WorldController` that belong to one log-in: all of them start anew at a log-out. Tiles and
 * marches also go when the map is left or the app comes back, so who outlives a frame keeps an index or a
 * uuid, not a reference. A subscript adds an empty record; `findTile` and `findMarch` don't.
 */
class WorldData
{
public:
    // Tiles
    Point selfCityPoint;                                  // (-1, -1) while the player has no city on the map
    std::map<unsigned, WorldCityInfo> cityInfo;           // of the areas loaded, by index
    std::map<std::string, PlayerTileInfo> playerTileInfo; // by the owner's name

    // Marches
    std::map<std::string, MarchInfo> marchInfo;      // everybody's, by uuid
    std::map<unsigned, std::string> selfMarchByTile; // the uuids of own marches that stay on a tile
    std::vector<CurMarchTroopsInfo> curMarchTroops;  // one for each drill ground
    std::string lastHomeMarchUuid;                   // for the city to show its return
    int lastQueueNumber = 0;                         // that an own march was given

    // The player's
    int currentStamina = -1; // both -1 until the server has told
    double lastStaminaTime = -1;
    int maxMonsterLevelKilled = 0;
    std::map<double, FavoriteTile> favoriteInfo; // by `getFavoriteKey`
    std::vector<TreasureInfo> treasureInfo;

    // The exploration of a monster camp
    CCSafeObject<ValueArray> detailEntries = ValueArray::create(); // of MonsterSearchResultInfo
    bool isDetailReceived = false;
    int detailStartTime = 0; // in seconds
    int detailEndTime = 0;

    // The kingdom and its neighbours
    std::map<WorldActivityType, WorldActivityInfo> worldActivities;
    bool activityCheckPending = true; // the first state that is found is no news
    std::vector<ServerListInfo> serverList;
    bool isCrossOpen = false;

    // As the server tunes them
    std::map<std::string, int> resTileSettings; // "k1" to "k8"
    int territoryPrice = 0;
    int towerRange = 0;
    int bannerPrice = 0;

    // The state of the map on the screen
    bool isTimeReady = false;
    bool isInWorld = false;
    bool isMarchViewReady = false;                      // its first area has come
    bool isAsyEnd = true;                               // no area is being loaded
    std::vector<std::pair<int, Point>> borderLoadQueue; // kingdoms and tiles that wait for that

    // Left for the map, which acts once its next area has come
    int openTileAfterLoad = -1;
    int freshResourceTile = -1;
    std::string extendMarchUuid; // a march to follow
    bool isPlacingTerritory = false;
    WorldCityType placeTerritoryType = WorldCityType::empty;
    int placeTerritoryIndex = -1;
    std::string placeTerritoryUid;
    WorldResourceType placeTerritoryResType = WorldResourceType::wood; // of a super mine
    std::string placeTerritoryFlag;                                    // of a banner

    // Left by a tile's popup for the choice of troops
    bool isDeployFromTile = false;
    bool isResourceTileMarch = false;
    int fightIntent = 0; // 0 the tile is free, 1 a march is on its way there, 2 it is occupied; -1 none

    // Left for the HUD and other views, which clear the flags
    bool isMonsterSearchPending = false; // keeps the map's introduction away
    bool isGotoWorldPending = false;     // the introduction is put off to the next visit
    bool isAllianceWarPending = false;   // its list is out of date

    // Raised by the territory's pushes for its popups
    bool fortressTileChanged = false;
    bool territoryDetailChanged = false;
    bool superMineTileChanged = false;
    bool towerTileChanged = false;
    bool warehouseTileChanged = false;
    bool bannerTileChanged = false;
};
