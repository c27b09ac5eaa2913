#pragma once

#include "view/popup/PopupBaseView.h"

class MailInfo;

/** The troops of a battle, kind by kind. */
class MailBattleDetailView : public PopupBaseView
{
public:
    static MailBattleDetailView* create(MailInfo* mail);
};
