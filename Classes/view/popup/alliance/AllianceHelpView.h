#pragma once

#include "engine/node/Node.h"

/** The help that members ask for. */
class AllianceHelpView : public Node // a popup
{
public:
    static AllianceHelpView* create();
};
