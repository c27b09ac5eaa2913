#include "view/popup/lord/GeneralsPopupView.h"

#include "engine/base/Log.h"

GeneralsPopupView* GeneralsPopupView::create()
{
    PENDING();
    return nullptr;
}

void GeneralsPopupView::fadeOut()
{
    PENDING();
}
