#pragma once

#include "engine/layout/LayoutOwner.h"
#include "engine/text/SystemLabel.h"

class Node;
class NodeLoader;

/** A text of a layout file that is written as "LID_" and a text id, and shows the localized text. */
class CCLabelLocal : public SystemLabel, public NodeLoadedListener
{
public:
    static CCLabelLocal* create();
    void onNodeLoaded(Node* node, NodeLoader* loader) override;
};
