#pragma once

#include "view/popup/PopupBaseView.h"

class MailInfo;

/** The report of troops that have made camp. */
class OccupyMailPopUpView : public PopupBaseView
{
public:
    static OccupyMailPopUpView* create(MailInfo* mail);
};
