#include "view/popup/alliance/YuanJunTipView.h"

#include "engine/base/Log.h"

YuanJunTipView* YuanJunTipView::create(int /*tileIndex*/)
{
    PENDING();
    return nullptr;
}
