#pragma once

#include "view/popup/PopupBaseView.h"

class CityDefenseView : public PopupBaseView
{
public:
    static CityDefenseView* create(int buildKey);
};
