/*
 * Calls PENDING and returns null, so callers get no view.
 */
#include "view/popup/AchievementNewPopUpView.h"

#include "engine/base/Log.h"

AchievementNewPopUpView* AchievementNewPopUpView::create()
{
    PENDING();
    return nullptr;
}
