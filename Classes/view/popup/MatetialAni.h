#pragma once

#include "Ext/CCAniNode.h"

/** Plays over a material. */
class MatetialAni : public CCAniNode
{
public:
    static MatetialAni* create();
};
