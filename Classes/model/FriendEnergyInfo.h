#pragma once

#include "engine/base/RefObject.h"

#include <string>

class ValueDict;

/** Energy for the titans game that a friend has sent. */
class FriendEnergyInfo : public RefObject
{
public:
    static FriendEnergyInfo* create();
    static FriendEnergyInfo* create(const ValueDict* data);
    virtual bool init() { return true; }

    std::string uuid;
    std::string name; // the friend's, like the picture
    int energy = 0;
    std::string pic;
    long time = 0;
};
