#pragma once

#include "view/popup/PopupBaseView.h"

class MailInfo;

/** The report of one gathering. */
class ResourceMailPopUpView : public PopupBaseView
{
public:
    static ResourceMailPopUpView* create(MailInfo* mail);
};
