#pragma once

#include "engine/base/Geometry.h"
#include "model/DenseFogObj.h"
#include "model/HoldZoneInfo.h"
#include "model/WorldTypes.h"

#include <map>
#include <string>
#include <vector>

class ValueArray;
class ValueDict;

/** What the map has to play next for a march. From `remove` on each takes the march's node away first. */
enum class MarchDisplay
{
    none = -1, // it follows its route
    startBattle = 0,
    inBattle = 1,
    remove = 2,
    occupy = 3, // the target gets a flag or a camp
    // The rest but one are about the start tile, which a returning march has just left.
    release = 4,
    deplete = 5, // the field is used up
    startHolding = 6,
    zoneHeld = 7,
    zoneGivenUp = 8,
    zoneChanged = 9,
    fogGivenUp = 10,
    startClearingFog = 11, // at the target
    fogCleared = 12
};

/** The dragon that goes with a march; both are empty without one. */
class LongData
{
public:
    std::string itemId;
    std::string shape;
};

/** The item that acts on the soldiers of a march. */
class MarchBuffEff
{
public:
    void setEffectId(const std::string& id) { effectId = id; }
    /** Whether they are drawn in gold. */
    bool isEffGolded() const;

    std::string effectId; // "0" or empty for none
};

class MarchSoldierInfo
{
public:
    int kind = 0; // the class of soldiers, from 1
    int total = 0;
    int dead = 0;
};

class MarchTimeInfo
{
public:
    int time = 0; // of a leg, in milliseconds
};

/** While a tower's attack acts on a march. */
class MarchEffectWindow
{
public:
    double start = 0;
    double end = 0;
};

/** A march on the world map. Times are milliseconds of the world clock. */
class MarchInfo
{
public:
    using Soldiers = std::map<int, MarchSoldierInfo>; // by kind

    // Reading the server's data
    /** What every full account of a march has, in a list or in a push. */
    void parse(const ValueDict* march);
    /** Its two tiles and its times. */
    void readCourse(const ValueDict* params);
    /** Without an "army" all stay as they are. */
    void updateSoldiers(const ValueDict* params);
    void parseMarchTime(const ValueArray* list);
    /** Sets the windows that "es" names; the others stay. */
    void readEffects(const ValueDict* params);
    /** These two do nothing when the data don't tell of it. */
    void readGathering(const ValueDict* params);
    void readExploration(const ValueDict* params);

    bool isOwn() const { return ownerType == WorldRelation::own; }
    /** Whether the map shows its kingdom. */
    bool isInShownKingdom() const;
    bool isRally() const
    {
        return marchType == MarchMethodType::rally || marchType == MarchMethodType::joinRally;
    }
    /** The tile that it was sent to, also on its way back. */
    int getTargetIndex() const
    {
        return stateType == MarchState::returning ? startPointIndex : endPointIndex;
    }
    /** Whether it walks into its target without a fight. */
    bool isPeaceful() const;
    bool isOfMonsters() const
    {
        return marchType == MarchMethodType::blackKnight || marchType == MarchMethodType::zombie;
    }
    /** When gathering ends; never, without a speed. */
    double getDigEndTime() const;
    Color3B getMarchColor() const;
    /** Whether that effect acts on it now. */
    bool isStatus(const std::string& effectId) const;
    bool isDelay() const { return isStatus("501010"); }
    bool isLightning() const { return isStatus("501000"); }

    // Where it is now. The route has a leg for each stretch inside and outside the centre zone; `start` and
    // `end` are the view points of its two tiles.
    int getCurrentLineIndex() const;
    double getCurrentLineTimeLeft() const;
    double getCurrentLineTotalTime() const;
    /** The two stay as they are when the line has fewer stretches than the server counted. */
    void calculateCurrentLine(const Point& start, const Point& end, Point& legStart, Point& legEnd) const;
    /** From `current` to the end of the leg. */
    Point calculateCurrentLineLeft(const Point& start, const Point& end, const Point& current) const;
    Point getCurrentPos(const Point& start, const Point& end) const;

    // Whose it is
    std::string uuid;
    int serverId = 0;
    WorldRelation ownerType = WorldRelation::other;
    std::string ownerName;
    std::string ouid; // of zombies their row in the tables
    std::string officer;
    std::string allianceAbbr;
    std::string team; // the rally that it belongs to; its own uuid when it leads one

    // Its course
    MarchMethodType marchType = MarchMethodType::ordinary;
    MarchState stateType = MarchState::outbound;
    int startPointIndex = 0;
    int endPointIndex = 0;
    WorldCityType targetType = WorldCityType::empty;
    std::string targetAllianceId;
    double startTime = 0;
    double endTime = 0;
    double marchTime = 0; // of the whole course
    double tct = -1;      // when its rally was called
    std::vector<MarchTimeInfo> legs;
    bool slowDown = false;
    std::map<std::string, MarchEffectWindow> effects; // by id

    // Who marches
    Soldiers soldiers;
    Soldiers leaderSoldiers;
    Soldiers ghostSoldiers;
    int monsterLevel = 0;
    int monsterCount = 0;
    LongData dragon;
    MarchBuffEff buffEffect;
    std::string schoolUuid; // the drill ground
    int schoolEffect = 0;
    int schoolEffectEndTime = 0; // in seconds

    // Its work at the target
    int load = 0;
    float speed = 0; // of gathering, a second
    double digStartTime = 0;
    int collected = 0; // when the speed last changed
    double changeCollectSpdTime = 0;
    AAreaState territoryStat = AAreaState::building;
    double territoryStartTime = 0;
    double territoryUpdateTime = 0;
    double treasureMapFinishTime = 0;
    int treasureMapTime = 0;
    int treasureColor = 0;
    double exploreStartTime = 0;
    double exploreEndTime = 0;
    HoldZoneInfo holdZone;
    DenseFogObj denseFog;

    // Its last fight
    int atkRemain = 0;
    int atkTotal = 0;
    int defRemain = 0;
    int defTotal = 0;
    bool battleWon = false;
    bool battleLost = false; // nobody comes home: the march ends with its battle

    // On the screen
    int marchTag = 0;    // of its nodes
    int queueNumber = 0; // of an own march's row among the queues, once it has one
    int color = 0;       // of its line, as the decimal RRRGGGBBB
    MarchDisplay displayState = MarchDisplay::none;
    bool needRedraw = false;
    double speedX = 0; // view units a millisecond
    double speedY = 0;
    float angle = 0;       // clockwise, in degrees
    Point cameraOffset;    // from its position to its formation
    float troopLength = 0; // of the column, in view units
};
