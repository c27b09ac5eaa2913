#pragma once

#include "view/popup/PopupBaseView.h"

/** Which monsters to hunt. */
class HuntMonsterView : public PopupBaseView
{
public:
    static HuntMonsterView* create();

    inline static float s_cdShowView = 0; // seconds until the city calls for the hunt again
};
