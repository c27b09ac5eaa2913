#pragma once

#include "view/popup/PopupBaseView.h"

class MailInfo;

/** The announcement of an update. */
class MailAnnouncePopUp : public PopupBaseView
{
public:
    static MailAnnouncePopUp* create(MailInfo* mail);
};
