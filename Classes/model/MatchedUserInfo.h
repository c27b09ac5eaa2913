#pragma once

#include "engine/node/Node.h"

#include <string>

class ValueDict;

/** A player whom the dragon may rob or help. */
class MatchedUserInfo : public Node
{
public:
    static MatchedUserInfo* create();
    using Node::update;
    /** Takes the keys that are there. */
    void update(const ValueDict* data);

    std::string uid;
    std::string name;
    std::string pic;
    std::string picVer;
    int level = 0;
    int pointId = 0;
    std::string abbr;
    std::string num;   // how much of the resource is at stake
    std::string rType; // "WOOD", "FOOD", "IRON" or "STONE"
    int type = 0;
};
