#include "view/titans/QBTitansPopupView.h"

#include "engine/base/Log.h"

QBTitansPopupView* QBTitansPopupView::create()
{
    PENDING();
    return nullptr;
}
