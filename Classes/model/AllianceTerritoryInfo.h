#pragma once

#include "engine/base/RefObject.h"

#include <string>

class ValueDict;

/** A building of the alliance on the world map. */
class AllianceTerritoryInfo : public RefObject
{
public:
    /** The numbers are also those of its kind of tile. */
    enum Kind
    {
        fortress = 14,
        superMine = 18,
        turret = 20,
        warehouse = 21,
        flag = 23
    };

    // What a building is called until the alliance names it
    static std::string getFortressName(int number);
    static std::string getTurretName(int number);
    /** Empty for what is no resource. */
    static std::string getSuperMineName(int resourceType);
    static std::string getWarehouseName();
    static std::string getBannerName();

    /** The name of a fortress goes to the own alliance's record, too. */
    void parseInfo(ValueDict* data);

    std::string uid;
    std::string name;
    std::string allianceAbbr;
    std::string allianceName;
    std::string pic;
    int stat = 0;
    int level = 0;
    int curDef = 0;
    int tq = 0; // what is left in a super mine
    int pointId = 0;
    int type = 0;
    int resType = 0;       // of a super mine
    bool canPlace = false; // of an empty place in the list
    bool hasOwner = false;
    int isPlaced = 0;
    int count = 0;          // its number among its kind
    int storedResource = 0; // by weight
    std::string banner;

private:
    void readName(const ValueDict* data);
};
