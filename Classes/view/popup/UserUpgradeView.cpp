/*
 * Defines the factory of this popup; its result is null, so callers check it first.
 */
#include "view/popup/UserUpgradeView.h"

#include "engine/base/Log.h"

UserUpgradeView* UserUpgradeView::create()
{
    PENDING();
    return nullptr;
}
