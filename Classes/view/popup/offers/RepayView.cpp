#include "view/popup/offers/RepayView.h"

#include "engine/base/Log.h"

RepayView* RepayView::create()
{
    PENDING();
    return nullptr;
}
