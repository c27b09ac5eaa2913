#pragma once

#include "Ext/CCAniNode.h"

/** The flash sale on the display. Null while there is none. */
class PanicBuying : public CCAniNode
{
public:
    static PanicBuying* create();
};
