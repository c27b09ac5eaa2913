#pragma once

#include "view/popup/PopupBaseView.h"

class MailInfo;

/** The report of one monster hunt. */
class MonsterAttackPopUpView : public PopupBaseView
{
public:
    static MonsterAttackPopUpView* create(MailInfo* mail);
};
