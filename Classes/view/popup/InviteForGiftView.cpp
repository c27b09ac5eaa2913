/*
 * Gives null on each call, so callers have nothing to show.
 */
#include "view/popup/InviteForGiftView.h"

#include "engine/base/Log.h"

InviteForGiftView* InviteForGiftView::create()
{
    PENDING();
    return nullptr;
}
