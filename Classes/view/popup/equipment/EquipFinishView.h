#pragma once

#include "view/popup/PopupBaseView.h"

/** A piece of equipment is forged. */
class EquipFinishView : public PopupBaseView
{
public:
    static EquipFinishView* create(int itemId);
};
