#pragma once

#include "engine/node/Node.h"

/** Draws its children clipped to its own rectangle. */
class CCClipNode : public Node
{
public:
    static CCClipNode* create(int width, int height);
    static CCClipNode* create(const Size& size);
    void visit() override;

    /** A rectangle of a node that is about to be visited, on what is drawn on. */
    static Rect rectOnTarget(const Node* node, const Rect& inNode);
};
