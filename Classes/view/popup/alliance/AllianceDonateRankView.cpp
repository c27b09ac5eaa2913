#include "view/popup/alliance/AllianceDonateRankView.h"

#include "engine/base/Log.h"

AllianceDonateRankView* AllianceDonateRankView::create(int /*tab*/)
{
    PENDING();
    return nullptr;
}
