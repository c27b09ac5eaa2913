#pragma once

#include "engine/node/Node.h"

#include <string>

/** The player's own daily sign-in, as the content of a panel. */
class DailyRwdView : public Node
{
public:
    static DailyRwdView* create(int mode);
    void setListNodeVisible(bool visible);
    /** What the tutorial points at under that name. */
    Node* getGuideNode(const std::string& name);
};
