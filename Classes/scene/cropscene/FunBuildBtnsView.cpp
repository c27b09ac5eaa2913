#include "scene/cropscene/FunBuildBtnsView.h"

#include "engine/base/Log.h"

FunBuildBtnsView* FunBuildBtnsView::create()
{
    PENDING();
    return nullptr;
}

void FunBuildBtnsView::onShow(int /*buildKey*/, float /*scale*/, int /*mode*/)
{
    PENDING();
}

void FunBuildBtnsView::onHide()
{
    PENDING();
}
