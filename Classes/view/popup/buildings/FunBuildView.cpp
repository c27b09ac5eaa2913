#include "view/popup/buildings/FunBuildView.h"

#include "engine/base/Log.h"

FunBuildView* FunBuildView::create(int /*buildKey*/)
{
    PENDING();
    return nullptr;
}
