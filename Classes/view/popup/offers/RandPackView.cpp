#include "view/popup/offers/RandPackView.h"

#include "engine/base/Log.h"

RandPackView* RandPackView::create()
{
    PENDING();
    return nullptr;
}
