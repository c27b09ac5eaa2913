#pragma once

#include "view/popup/PopupBaseView.h"

/** The research of the alliance, to which its members donate. */
class AllianceScienceView : public PopupBaseView
{
public:
    static AllianceScienceView* create();
};
