#pragma once

#include "view/popup/PopupBaseView.h"

/** The titans game. */
class QBTitansPopupView : public PopupBaseView
{
public:
    static QBTitansPopupView* create();
};
