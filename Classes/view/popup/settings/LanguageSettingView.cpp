#include "view/popup/settings/LanguageSettingView.h"

#include "engine/base/Log.h"

LanguageSettingView* LanguageSettingView::create()
{
    PENDING();
    return nullptr;
}

std::string LanguageSettingView::getLanguageIconByType(const std::string& /*code*/)
{
    PENDING();
    return "";
}
