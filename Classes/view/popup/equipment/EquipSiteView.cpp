#include "view/popup/equipment/EquipSiteView.h"

#include "engine/base/Log.h"

EquipSiteView* EquipSiteView::create()
{
    PENDING();
    return nullptr;
}
