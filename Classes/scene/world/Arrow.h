#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/RefObject.h"

#include <string>

class Node;

class Arrow : public RefObject
{
public:
    static Arrow* create(Node* parent, const std::string& pic);
    /** Flies it, and returns the seconds that it takes. */
    float attack(const Point& from, const Point& to, float seconds);
};
