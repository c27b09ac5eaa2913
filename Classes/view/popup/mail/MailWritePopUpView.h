#pragma once

#include "view/popup/PopupBaseView.h"

#include <string>

class MailWritePopUpView : public PopupBaseView
{
public:
    static MailWritePopUpView* create(const std::string& toName, const std::string& title,
                                      const std::string& allianceId, const std::string& thanksUid);
};
