#pragma once

#include "view/popup/PopupBaseView.h"

class MailInfo;

/** The report of a battle. */
class BattleReportMailPopUpView : public PopupBaseView
{
public:
    static BattleReportMailPopUpView* create(MailInfo* mail);
};
