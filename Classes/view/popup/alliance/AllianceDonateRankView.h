#pragma once

#include "view/popup/PopupBaseView.h"

/** The members by what they have donated. */
class AllianceDonateRankView : public PopupBaseView
{
public:
    static AllianceDonateRankView* create(int tab);
};
