#pragma once

#include "engine/node/Node.h"

/** Draws its children clipped to its own rectangle. */
class CCClipNode : public Node
{
public:
    static CCClipNode* create(int width, int height);
    static CCClipNode* create(const Size& size);
    void visit() override;
};
