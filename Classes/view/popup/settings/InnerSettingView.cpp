#include "view/popup/settings/InnerSettingView.h"

#include "engine/base/Log.h"

InnerSettingView* InnerSettingView::create()
{
    PENDING();
    return nullptr;
}
