/*
 * Only calls PENDING; the caller receives null instead of a view.
 */
#include "view/popup/AnniversaryInfoView.h"

#include "engine/base/Log.h"

AnniversaryInfoView* AnniversaryInfoView::create()
{
    PENDING();
    return nullptr;
}
