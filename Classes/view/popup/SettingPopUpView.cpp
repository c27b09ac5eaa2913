/*
 * No view is made here: create() gives its caller null.
 */
#include "view/popup/SettingPopUpView.h"

#include "engine/base/Log.h"

SettingPopUpView* SettingPopUpView::create()
{
    PENDING();
    return nullptr;
}
