/*
 * Describes one tile, whose state is not stored but worked out from type, ownerName and massive at
 * every call. A resource tile with an owner is being collected, one without is idle, and a user
 * name in massive means that somebody is taking the tile, whatever its type.
 */
#pragma once

#include "engine/base/RefObject.h"

#include <string>

class ValueDict;

/** A tile of the alliance's zone. */
class AllianceZoneInfo : public RefObject
{
public:
    enum Type
    {
        originTile = 0,
        resourceTile = 3
    };

    /** Who is taking the tile. */
    struct massive
    {
        void reset() { *this = {}; }

        std::string holdingUserName;
        std::string holdingAllianceName;
    };

    static AllianceZoneInfo* create();
    void parse(ValueDict* data);
    void reset();

    bool isOriginTile() const { return type == originTile; }
    bool isResTile() const { return type == resourceTile; }
    // The type is tested too, since pointItem is 0 on a blank tile as well as on wood.
    bool isWood() const { return isResTile() && pointItem == 0; }
    bool isStone() const { return isResTile() && pointItem == 1; }
    bool isIron() const { return isResTile() && pointItem == 2; }
    bool isFood() const { return isResTile() && pointItem == 3; }
    bool isHolding() const { return !massive.holdingUserName.empty(); }
    bool iscollecting() const { return isResTile() && !ownerName.empty(); }
    bool isFight() const { return isHolding() || iscollecting(); }
    bool isIdleResTile() const { return isResTile() && ownerName.empty(); }

    int type = originTile;
    int pointItem = 0; // the kind of resource
    int reslevel = 0;
    // Type and member share a name; the word struct tells them apart.
    struct massive massive;
    std::string ownerName; // who gathers there
    std::string allianceName;
    int x = 0;
    int y = 0;
};
