#pragma once

#include "view/popup/PopupBaseView.h"

/** What a fortress gives its alliance. */
class TerritoryFunctionView : public PopupBaseView
{
public:
    static TerritoryFunctionView* create(int territoryState);
};
