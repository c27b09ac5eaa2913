#pragma once

#include "engine/base/RefObject.h"

#include <string>
#include <vector>

class ValueDict;

/** An office of the kingdom and who holds it. */
class OfficeInfo : public RefObject
{
public:
    void parse(ValueDict* data);
    std::string getPlayerIcon() const { return pic + ".png"; }

    int id = 0;
    std::string name; // localized
    std::vector<std::string> tips;
    std::vector<std::string> params;
    std::string icon;
    std::string uid; // of the holder, as all that follows; empty while the office is free
    std::string playerName;
    std::string pic;
    std::string allianceName;
    std::string abbr;
    int picVer = 0;
    bool chNameFlag = false;   // may rename the kingdom
    bool chBannerFlag = false; // may change its banner
    double appointTime = 0;    // in world seconds
    bool isServant = false;    // an office of shame
};
