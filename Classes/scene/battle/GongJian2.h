#pragma once

#include "engine/node/Node.h"

#include <string>

/** An arrow in flight. */
class GongJian2 : public Node
{
public:
    static GongJian2* create(Node* parent, const Point& from, const Point& to, int kind,
                             const std::string& frameName);
};
