/*
 * Calls PENDING and returns null, so callers get no dialog.
 */
#include "view/popup/ConfirmCoinView.h"

#include "engine/base/Log.h"

ConfirmCoinView* ConfirmCoinView::create()
{
    PENDING();
    return nullptr;
}
