#include "view/popup/settings/FlagSettingView.h"

#include "engine/base/Log.h"

FlagSettingView* FlagSettingView::create()
{
    PENDING();
    return nullptr;
}
