#pragma once

#include "view/popup/PopupBaseView.h"

class MailInfo;

/** What scouts have seen. */
class DetectMailPopUpView : public PopupBaseView
{
public:
    static DetectMailPopUpView* create(MailInfo* mail);
};
