#pragma once

#include "view/popup/PopupBaseView.h"

/** The mail box. */
class MailPopUpView : public PopupBaseView
{
public:
    static MailPopUpView* create(int tab);
};
