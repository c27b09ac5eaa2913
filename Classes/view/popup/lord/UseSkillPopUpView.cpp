#include "view/popup/lord/UseSkillPopUpView.h"

#include "engine/base/Log.h"

UseSkillPopUpView* UseSkillPopUpView::create()
{
    PENDING();
    return nullptr;
}
