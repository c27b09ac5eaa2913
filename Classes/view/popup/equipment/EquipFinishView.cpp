#include "view/popup/equipment/EquipFinishView.h"

#include "engine/base/Log.h"

EquipFinishView* EquipFinishView::create(int /*itemId*/)
{
    PENDING();
    return nullptr;
}
