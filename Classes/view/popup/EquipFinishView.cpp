/*
 * Gives null for every item, so callers get no popup.
 */
#include "view/popup/EquipFinishView.h"

#include "engine/base/Log.h"

EquipFinishView* EquipFinishView::create(int /*itemId*/)
{
    PENDING();
    return nullptr;
}
