#pragma once

#include "engine/node/Node.h"

#include <string>

/** The store's page with the player's items. */
class StoreBagView : public Node
{
public:
    static StoreBagView* create();
    /** What a step of the tutorial points at, or null. */
    Node* getGuideNode(const std::string& name);
};
