#include "view/popup/lord/GeneralSkillUpdatePopUpView.h"

#include "engine/base/Log.h"

GeneralSkillUpdatePopUpView* GeneralSkillUpdatePopUpView::create()
{
    PENDING();
    return nullptr;
}
