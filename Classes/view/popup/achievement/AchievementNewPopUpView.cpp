#include "view/popup/achievement/AchievementNewPopUpView.h"

#include "engine/base/Log.h"

AchievementNewPopUpView* AchievementNewPopUpView::create()
{
    PENDING();
    return nullptr;
}
