#include "view/popup/equipment/EquipmentListView.h"

#include "engine/base/Log.h"

EquipmentListView* EquipmentListView::create(int /*site*/)
{
    PENDING();
    return nullptr;
}
