#pragma once

#include "view/popup/PopupBaseView.h"

/** What each rank may do. */
class AllianceRankAttrView : public PopupBaseView
{
public:
    static AllianceRankAttrView* create();
};
