#include "view/popup/offers/MonthCardView.h"

#include "engine/base/Log.h"

MonthCardView* MonthCardView::create()
{
    PENDING();
    return nullptr;
}
