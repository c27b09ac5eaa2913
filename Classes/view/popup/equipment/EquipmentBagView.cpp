#include "view/popup/equipment/EquipmentBagView.h"

#include "engine/base/Log.h"

EquipmentBagView* EquipmentBagView::create(bool /*fromWorkshop*/)
{
    PENDING();
    return nullptr;
}
