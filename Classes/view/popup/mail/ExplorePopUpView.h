#pragma once

#include "view/popup/PopupBaseView.h"

class MailInfo;

/** The report of an exploration. */
class ExplorePopUpView : public PopupBaseView
{
public:
    static ExplorePopUpView* create(MailInfo* mail);
};
