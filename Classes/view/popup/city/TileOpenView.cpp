#include "view/popup/city/TileOpenView.h"

#include "engine/base/Log.h"

TileOpenView* TileOpenView::create(int /*zone*/)
{
    PENDING();
    return nullptr;
}
