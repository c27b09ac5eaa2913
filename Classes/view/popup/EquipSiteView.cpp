/*
 * Gives null on each call, so callers get no view.
 */
#include "view/popup/EquipSiteView.h"

#include "engine/base/Log.h"

EquipSiteView* EquipSiteView::create()
{
    PENDING();
    return nullptr;
}
