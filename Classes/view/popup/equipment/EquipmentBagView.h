#pragma once

#include "view/popup/PopupBaseView.h"

/** Equipment and materials. */
class EquipmentBagView : public PopupBaseView
{
public:
    static EquipmentBagView* create(bool fromWorkshop);
};
