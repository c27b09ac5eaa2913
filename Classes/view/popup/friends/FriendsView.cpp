#include "view/popup/friends/FriendsView.h"

#include "engine/base/Log.h"

FriendsView* FriendsView::create()
{
    PENDING();
    return nullptr;
}
