#pragma once

#include "engine/node/Node.h"

/** The root of the scene graph, of the window's size. */
class Scene : public Node
{
public:
    static Scene* create();
    bool init() override;
};
