#pragma once

#include "Ext/CCAniNode.h"

#include <string>

/** The bubble over a building: a job's time, or what the player can collect, finish or get help with. */
class FunBuildState : public CCAniNode
{
public:
    static FunBuildState* create(int buildKey);
    /** Whether a tap on the building presses the bubble. */
    bool isCanClick();
    void ClickState();
    Node* getGuideNode(const std::string& name);
};
