#pragma once

#include "Ext/CCAniNode.h"

/** The random gift pack on the display. Null while there is none. */
class RandPackBox : public CCAniNode
{
public:
    static RandPackBox* create();
};
