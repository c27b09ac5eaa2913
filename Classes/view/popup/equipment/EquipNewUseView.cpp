#include "view/popup/equipment/EquipNewUseView.h"

#include "engine/base/Log.h"

EquipNewUseView* EquipNewUseView::create(int /*site*/, int /*mode*/)
{
    PENDING();
    return nullptr;
}
