#include "Ext/GUI/TouchInside.h"

#include "engine/input/Touch.h"
#include "engine/node/Node.h"

bool isTouchInside(Node* node, Touch* touch)
{
    Node* parent = node ? node->getParent() : nullptr;
    return parent && touch &&
           node->boundingBox().containsPoint(parent->convertToNodeSpace(touch->getLocation()));
}

bool isNodeVisible(Node* node)
{
    return node && node->isVisibleInTree();
}
