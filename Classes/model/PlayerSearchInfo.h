/*
 * Declares a record that is filled once, by its constructor; there is no default constructor, so a
 * dictionary is needed to make one.
 */
#pragma once

#include "engine/base/RefObject.h"

#include <string>

class ValueDict;

/** A player that a search found. */
class PlayerSearchInfo : public RefObject
{
public:
    explicit PlayerSearchInfo(ValueDict* data);

    std::string lang;
    std::string name;
    std::string pic;
    int power = 0;
    std::string uid;
    std::string allianceName;
    int level = 0;
    int serverId = -1;
    std::string abbr;
};
