#pragma once

#include "view/popup/PopupBaseView.h"

class MailResourceHelpCellInfo;

/** All resources that allies have sent. */
class MailResourceHelpView : public PopupBaseView
{
public:
    static MailResourceHelpView* create(MailResourceHelpCellInfo* mail);
};
