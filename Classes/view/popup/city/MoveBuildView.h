#pragma once

#include "view/popup/PopupBaseView.h"

/** Confirms that two places of the city change. */
class MoveBuildView : public PopupBaseView
{
public:
    static MoveBuildView* create();
};
