#pragma once

#include "view/popup/PopupBaseView.h"

#include <string>
#include <vector>

/** Asks for consent to the terms. */
class KoreaPermitPopUPView : public PopupBaseView
{
public:
    static KoreaPermitPopUPView* create(const std::string& title, const std::string& text,
                                        const std::vector<std::string>& terms, const std::string& buttonText,
                                        const std::vector<std::string>& policy);
};
