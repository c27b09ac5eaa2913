#pragma once

#include "view/popup/PopupBaseView.h"

/** What the titans game brings. */
class QBTitansAwardUI : public PopupBaseView
{
public:
    static QBTitansAwardUI* create();
};
