#pragma once

#include "view/popup/PopupBaseView.h"

/** The research of one kind. */
class ScienceView : public PopupBaseView
{
public:
    static ScienceView* create(int buildKey, int category);
};
