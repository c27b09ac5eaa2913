#include "view/popup/friends/QBFriendsGarrisonView.h"

#include "engine/base/Log.h"

QBFriendsGarrisonView* QBFriendsGarrisonView::create(FunBuildInfo* /*building*/)
{
    PENDING();
    return nullptr;
}
