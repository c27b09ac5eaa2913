#pragma once

#include "engine/base/Geometry.h"

#include <map>
#include <string>
#include <utility>
#include <vector>

class JsonItem;
class ValueArray;
class ValueDict;

/** Who holds a zone and who is taking it. Carried by tiles and by marches. */
class HoldZoneInfo
{
public:
    void paserJson(JsonItem* item);
    void parseWorldJson(JsonItem* item);
    void checkHoldingError();
    void resetData();
    bool isHolded();
    bool isSelfHolded();
    bool isOtherHolded();
    bool isTheSameHolder(HoldZoneInfo* other);
    bool isHolding();
    bool isSelfHolding();
    std::string holdAlliance;
    std::string holdAllianceName; // its abbreviation
    std::string holdUid;
    std::string holdingAlliance;
    std::string holdingUid;
    std::string holdingUserName;
    double holdingEndTime = 0;
};

/** The clearing of a tile's fog. */
class DenseFogObj
{
public:
    explicit DenseFogObj(double unused = 0);
    virtual ~DenseFogObj() = default;
    void parseJson(JsonItem* item);
    void setEndTime(double time);
    void resetData();
    bool isClearing();
    bool isSelfClearing();
    virtual int getCityIndex();
    virtual void setCityIndex(int index);
    double m_clarFogEndTime = 0;
    int cityIndex = 0;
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
    void setEffectId(const std::string& id);
    bool isEffGolded();
    std::string effectId;
};

class MarchSoldierInfo
{
public:
    int kind = 0;
    int total = 0;
    int dead = 0;
};

class MarchTimeInfo
{
public:
    int time = 0; // of a leg, in milliseconds
};

/** A march on the world map. Times are milliseconds of the world clock. */
class MarchInfo
{
public:
    void updateSoldiers(ValueDict* params);
    void parseMarchTime(ValueArray* legs);
    /** When gathering ends. */
    double getDigEndTime();
    Color3B getMarchColor();
    bool isStatus(const std::string& effectId);
    bool isDelay();
    bool isLightning();
    int getCurrentLineIndex();
    double getCurrentLineTimeLeft();
    double getCurrentLineTotalTime();
    void calculateCurrentLine(Point& start, Point& end, Point& legStart, Point& legEnd);
    Point calculateCurrentLineLeft(Point& start, Point& end, Point& current);
    Point getCurrentPos(Point& start, Point& end);

    int serverId = 0;
    std::string uuid; // empty once the record has been cleared
    std::string ouid;
    int monsterLevel = 0;
    int monsterCount = 0;
    int startIndex = 0;
    int targetIndex = 0;
    int ownerType = 2; // 0 the player, 1 the alliance, 2 others
    int targetType = 0;
    int marchType = 0; // what for: the server's "mType"
    int stateType = 0; // 0 on the way, 1 at the target, 2 returning
    int color = 0;
    std::string ownerName;
    double startTime = 0;
    double endTime = 0;
    double tct = -1;
    std::string team; // uuid of the march it joined
    Point velocity;
    float angle = 0;
    bool isDirty = false;
    int action = -1;
    int tag = 0;
    std::string targetAlliance;
    std::string alliance; // abbreviation
    int load = 0;
    float speed = 0; // of gathering
    double digStartTime = 0;
    int collected = 0;
    double changeCollectSpdTime = 0;
    int territoryStat = 0;
    double territoryStartTime = 0;
    double territoryUpdateTime = 0;
    double treasureMapFinishTime = 0;
    int treasureMapTime = 0;
    int treasureColor = 0;
    double exploreStartTime = 0;
    double exploreEndTime = 0;
    double marchTime = 0;
    bool isLost = false;
    std::string officer;
    std::map<std::string, std::pair<double, double>> effects;
    std::map<int, MarchSoldierInfo> soldiers;
    std::map<int, MarchSoldierInfo> leaderSoldiers;
    std::map<int, MarchSoldierInfo> ghostSoldiers;
    int atkRemain = 0;
    int atkTotal = 0;
    int defRemain = 0;
    int defTotal = 0;
    std::vector<MarchTimeInfo> legs;
    bool slowDown = false;
    std::string schoolUuid;
    int schoolEffect = 0;
    int schoolEffectEndTime = 0;
    bool isWin = false;
    Point formationOffset;
    float troopLength = 0; // of the column, in view units
    LongData dragon;
    MarchBuffEff soldierEffect;
    HoldZoneInfo holdZone;
    DenseFogObj denseFog;
};
