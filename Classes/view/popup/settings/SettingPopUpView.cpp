#include "view/popup/settings/SettingPopUpView.h"

#include "engine/base/Log.h"

SettingPopUpView* SettingPopUpView::create()
{
    PENDING();
    return nullptr;
}
