#pragma once

#include "view/popup/PopupBaseView.h"

#include <string>

class MailWritePopUpView : public PopupBaseView
{
public:
    static MailWritePopUpView* create(const std::string& toName, const std::string& title,
                                      const std::string& allianceId, const std::string& thanksUid);
    /** For a gift, whose sending uses up an item. */
    static MailWritePopUpView* createWithGift(const std::string& toName, int giftItemId, int consumedItemId);
};
