#pragma once

#include "view/popup/PopupBaseView.h"

/** The seven days of sign-in for new players. */
class NewPlayerQianDaoView : public PopupBaseView
{
public:
    static NewPlayerQianDaoView* create();
};
