#pragma once

#include "view/popup/PopupBaseView.h"

class MailMonsterCellInfo;

/** All reports of monster hunts. */
class MailMonsterListView : public PopupBaseView
{
public:
    static MailMonsterListView* create(MailMonsterCellInfo* mail);
};
