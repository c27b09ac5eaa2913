#include "view/popup/equipment/EquipmentCreateView.h"

#include "engine/base/Log.h"

EquipmentCreateView* EquipmentCreateView::create(int /*itemId*/)
{
    PENDING();
    return nullptr;
}

void EquipmentCreateView::playClose()
{
    PENDING();
}
