#pragma once

#include "engine/layout/LayoutOwner.h"
#include "engine/text/SystemLabel.h"
#include "engine/text/WithRoom.h"

class Node;
class NodeLoader;

/** A text of a layout file that is written as "LID_" and a text id, and shows the localized text. */
class CCLabelLocal : public WithRoom<SystemLabel>, public NodeLoadedListener
{
public:
    static CCLabelLocal* create();
    void onNodeLoaded(Node* node, NodeLoader* loader) override;
};
