#pragma once

#include "view/popup/PopupBaseView.h"

#include <string>

/** What an applicant has written. */
class AllianceApplyMessageView : public PopupBaseView
{
public:
    static AllianceApplyMessageView* create(const std::string& message);
};
