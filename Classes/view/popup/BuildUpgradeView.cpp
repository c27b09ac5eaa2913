/*
 * Ignores both arguments, calls PENDING and returns null to the caller.
 */
#include "view/popup/BuildUpgradeView.h"

#include "engine/base/Log.h"

BuildUpgradeView* BuildUpgradeView::create(int /*buildKey*/, int /*unused*/)
{
    PENDING();
    return nullptr;
}
