#include "view/popup/alliance/YuanJunDetailView.h"

#include "engine/base/Log.h"

YuanJunDetailView* YuanJunDetailView::create()
{
    PENDING();
    return nullptr;
}
