#pragma once

#include "view/popup/PopupBaseView.h"

#include <string>

/** The language of the texts and the translation of the chat. */
class LanguageSettingView : public PopupBaseView
{
public:
    static LanguageSettingView* create();
    /** The flag's picture, without its extension; "" for an unknown language. */
    static std::string getLanguageIconByType(const std::string& code);
};
