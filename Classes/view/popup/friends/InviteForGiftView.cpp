#include "view/popup/friends/InviteForGiftView.h"

#include "engine/base/Log.h"

InviteForGiftView* InviteForGiftView::create()
{
    PENDING();
    return nullptr;
}
