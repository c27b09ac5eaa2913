#pragma once

#include "view/popup/PopupBaseView.h"

class MailInfo;

/** A gift from another player. */
class MailGiftReadPopUpView : public PopupBaseView
{
public:
    static MailGiftReadPopUpView* create(MailInfo* mail);
};
