#pragma once

#include "view/popup/PopupBaseView.h"

class MailResourceCellInfo;

/** All reports of gathering. */
class MailResourcePopUpView : public PopupBaseView
{
public:
    static MailResourcePopUpView* create(MailResourceCellInfo* mail);
};
