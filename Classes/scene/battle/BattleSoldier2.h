#pragma once

#include "engine/node/Node.h"

#include <string>

class SpriteBatch;

/** A soldier of the scripted battles and of the city. */
class BattleSoldier2 : public Node
{
public:
    static BattleSoldier2* create(SpriteBatch* soldierBatch, Node* shotNode, int type, int variant,
                                  const std::string& art, const std::string& facing, bool bigScale = false,
                                  bool plainNames = false, int groupId = 0);
    void setSoldierPosition(const Point& position);
    void setSprScale(float scale);
};
