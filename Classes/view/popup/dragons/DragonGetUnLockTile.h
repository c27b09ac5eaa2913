#pragma once

#include "Ext/CCAniNode.h"

#include <string>

class VoidCallback;

/** Shows the egg, or the part of the city, that the player got; then it flies away. */
class DragonGetUnLockTile : public CCAniNode
{
public:
    static DragonGetUnLockTile* create();
    Node* getGuideNode(const std::string& name);
    void setCallBack(VoidCallback* callback);
    void setFlyWorldPoint(const Point& point);
};
