#pragma once

#include "view/popup/PopupBaseView.h"

/** The alliance's research and donations. */
class AllianceScienceView : public PopupBaseView
{
public:
    static AllianceScienceView* create();
};
