#include "scene/cropscene/HelperBtnView.h"

#include "engine/base/Log.h"

HelperBtnView* HelperBtnView::create()
{
    PENDING();
    return nullptr;
}

void HelperBtnView::onShow()
{
    PENDING();
}

void HelperBtnView::onHide()
{
    PENDING();
}

int HelperBtnView::getFreeNum()
{
    PENDING();
    return 0;
}

void HelperBtnView::updateHasFree()
{
    PENDING();
}
