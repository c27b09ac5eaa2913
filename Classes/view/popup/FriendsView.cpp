/*
 * Gives null on each call, so callers must cope without a view.
 */
#include "view/popup/FriendsView.h"

#include "engine/base/Log.h"

FriendsView* FriendsView::create()
{
    PENDING();
    return nullptr;
}
