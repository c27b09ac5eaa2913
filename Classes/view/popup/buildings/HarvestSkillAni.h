#pragma once

#include "Ext/CCAniNode.h"

/** The harvest skill over a resource building. */
class HarvestSkillAni : public CCAniNode
{
public:
    static HarvestSkillAni* create(int kind);
};
