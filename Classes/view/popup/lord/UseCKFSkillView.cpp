#include "view/popup/lord/UseCKFSkillView.h"

#include "engine/base/Log.h"

UseCKFSkillView* UseCKFSkillView::create()
{
    PENDING();
    return nullptr;
}
