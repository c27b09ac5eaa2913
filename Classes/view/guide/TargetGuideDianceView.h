#pragma once

#include "Ext/CCAniNode.h"

/** The bar with the goal that the tutorial has set. */
class TargetGuideDianceView : public CCAniNode
{
public:
    static TargetGuideDianceView* create();
};
