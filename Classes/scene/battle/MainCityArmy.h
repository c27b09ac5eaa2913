#pragma once

#include "engine/node/Node.h"

class SpriteBatch;

/** A column that marches from its barracks to the gate. */
class MainCityArmy : public Node
{
public:
    static MainCityArmy* create(Node* layer, SpriteBatch* soldierBatch, int buildKey, int mode, bool golden);
};
