/*
 * Declares a popup that derives from Node directly, not from PopupBaseView, and is made through
 * create for one building key.
 */
#pragma once

#include "engine/node/Node.h"

class WatchtowerView : public Node // a popup
{
public:
    static WatchtowerView* create(int buildKey);
};
