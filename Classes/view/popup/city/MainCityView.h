#pragma once

#include "view/popup/PopupBaseView.h"

/** The castle. */
class MainCityView : public PopupBaseView
{
public:
    static MainCityView* create(int buildKey);
};
