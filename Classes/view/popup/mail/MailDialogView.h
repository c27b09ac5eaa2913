#pragma once

#include "view/popup/PopupBaseView.h"

class MailInfo;

/** The mails with one person, or a chat room. */
class MailDialogView : public PopupBaseView
{
public:
    static MailDialogView* create(MailInfo* mail);
};
