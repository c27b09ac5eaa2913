#pragma once

#include "engine/base/RefObject.h"

#include <string>

class ValueDict;

/** A gift that the alliance has for the player. */
class AllianceGiftInfo : public RefObject
{
public:
    static AllianceGiftInfo* create();
    void updateInfo(ValueDict* gift);

    std::string id;
    std::string icon;
    std::string desc;
    std::string name;
    std::string giftId;
    int gifttype = 0;
    int giftlevel = 0;
    double timeleft = 0;
    int valid = 0; // 0 once it is opened
    int item = 0;
    int exp = 0;
    int para = 0;
};
