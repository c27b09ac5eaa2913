#pragma once

#include "view/popup/PopupBaseView.h"

class MailInfo;

/** A mail that has no reader of its own. */
class MailReadPopUpView : public PopupBaseView
{
public:
    static MailReadPopUpView* create(MailInfo* mail);
};
