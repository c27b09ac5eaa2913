#pragma once

#include "view/popup/PopupBaseView.h"

/** The mails of a folder. */
class MailSystemListPopUp : public PopupBaseView
{
public:
    static MailSystemListPopUp* create(int folder);
};
