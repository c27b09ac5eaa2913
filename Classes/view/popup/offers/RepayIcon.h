#pragma once

#include "engine/node/Node.h"

/** That event on the display. */
class RepayIcon : public Node
{
public:
    static RepayIcon* create();
    void showPartical(bool on);
};
