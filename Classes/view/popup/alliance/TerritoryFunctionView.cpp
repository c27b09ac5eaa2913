#include "view/popup/alliance/TerritoryFunctionView.h"

#include "engine/base/Log.h"

TerritoryFunctionView* TerritoryFunctionView::create(int /*territoryState*/)
{
    PENDING();
    return nullptr;
}
