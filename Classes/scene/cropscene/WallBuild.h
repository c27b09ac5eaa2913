#pragma once

#include "engine/node/Node.h"

class Touch;

/** The city's wall. */
class WallBuild : public Node
{
public:
    static WallBuild* create();
    void setNamePos(int x, int y, Node* layer, Node* backBatch, Node* frontBatch, int zOrder);
    /** Takes back what it has put into the city's layers. */
    void onBuildDelete();
    bool ccTouchBegan(Touch* touch);
    void ccTouchEnded(Touch* touch);
};
