#include "view/popup/alliance/AllianceScienceView.h"

#include "engine/base/Log.h"

AllianceScienceView* AllianceScienceView::create()
{
    PENDING();
    return nullptr;
}
