#pragma once

#include "Ext/CCAniNode.h"

#include <string>

/** The bubble of an idle building. */
class BuildFree : public CCAniNode
{
public:
    static BuildFree* create(int buildKey);
    Node* getGuideNode(const std::string& name);
    void showGlowEff();
    void hideGlowEff();
};
