#pragma once

#include "view/popup/PopupBaseView.h"

/** Introduces the world map, once. */
class WorldPopupOnceView : public PopupBaseView
{
public:
    static WorldPopupOnceView* create();
};
