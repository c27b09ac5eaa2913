/*
 * Gives null whatever the site and mode, so callers get no popup.
 */
#include "view/popup/EquipNewUseView.h"

#include "engine/base/Log.h"

EquipNewUseView* EquipNewUseView::create(int /*site*/, int /*mode*/)
{
    PENDING();
    return nullptr;
}
