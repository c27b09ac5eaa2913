/*
 * Defines the factory of this popup, whose result is null and must be tested before use.
 */
#include "view/popup/UseSkillPopUpView.h"

#include "engine/base/Log.h"

UseSkillPopUpView* UseSkillPopUpView::create()
{
    PENDING();
    return nullptr;
}
