#pragma once

#include "engine/base/RefObject.h"

#include <string>
#include <vector>

class ValueDict;

/** An office of the kingdom, from the table "office", and who holds it, which the views fill in. */
class OfficeInfo : public RefObject
{
public:
    // Eight officials follow the king, and eight servants them.
    static constexpr int king = 216000;
    static constexpr int lastOfficial = 216008;
    /** By what a player or a tile says of the office. */
    static bool isKing(const std::string& officer) { return officer == std::to_string(king); }

    static OfficeInfo* create();
    virtual bool init() { return true; }
    void parse(ValueDict* data);
    std::string getPlayerIcon() const { return holderPic + ".png"; }

    int id = 0;
    std::string name;                // localized
    std::vector<std::string> tips;   // the text ids of its effects
    std::vector<std::string> params; // and their values
    std::string icon;
    std::string holderUid; // empty while the office is vacant
    std::string holderName;
    std::string holderPic;
    std::string holderAllianceName;
    std::string kingdomName; // only of the king, as the flags and `time`
    std::string holderAbbr;
    int picVer = 0;
    bool chNameFlag = false;   // he has renamed the kingdom
    bool chBannerFlag = false; // he has changed its banner
    double time = 0;           // when he may change its output again, in server milliseconds
    double appointTime = 0;    // in world seconds
    bool isServant = false;    // an office of shame
};
