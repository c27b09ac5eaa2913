#pragma once

#include "Ext/CCAniNode.h"

/** The war between servers on the display. */
class CSAWorldBtn : public CCAniNode
{
public:
    static CSAWorldBtn* create();
};
