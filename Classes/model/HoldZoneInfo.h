#pragma once

#include <string>

class JsonItem;

/** Who holds a zone and who is taking it. Carried by tiles and by marches. */
class HoldZoneInfo
{
public:
    /** From a march's data. */
    void paserJson(const JsonItem* item);
    /** From a tile's data, which tell less: the rest stays. */
    void parseWorldJson(const JsonItem* tile);
    /** A taking that is overdue goes on until the server ends it. */
    void checkHoldingError();
    void resetData() { *this = {}; }

    bool isHolded() const { return !holdAllianceName.empty(); }
    bool isSelfHolded() const;
    bool isOtherHolded() const { return isHolded() && !isSelfHolded(); }
    bool isTheSameHolder(const HoldZoneInfo* other) const;
    bool isHolding() const { return !holdingUid.empty(); }
    bool isSelfHolding() const;

    std::string holdAlliance;
    std::string holdAllianceName; // its abbreviation
    std::string holdUid;
    std::string holdingAlliance;
    std::string holdingUid;
    std::string holdingUserName;
    double holdingEndTime = 0; // in milliseconds of the world clock
};
