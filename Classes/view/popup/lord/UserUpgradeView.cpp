#include "view/popup/lord/UserUpgradeView.h"

#include "engine/base/Log.h"

UserUpgradeView* UserUpgradeView::create()
{
    PENDING();
    return nullptr;
}
