#include "view/popup/events/AnniversaryInfoView.h"

#include "engine/base/Log.h"

AnniversaryInfoView* AnniversaryInfoView::create()
{
    PENDING();
    return nullptr;
}
