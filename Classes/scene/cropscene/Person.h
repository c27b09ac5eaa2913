#pragma once

#include "engine/node/Node.h"

#include <vector>

/** Someone who walks through the city. */
class Person : public Node
{
public:
    static Person* create(int x, int y, Node* batch, int zOrder, const std::vector<Point>& path,
                          float secondsPerLeg, int standing, int look);
    void onSetType(int talkType);
    /** Before its owner lets it go. */
    void onPersonDelete();
};
