#pragma once

#include "view/popup/PopupBaseView.h"

/** Forges a piece of equipment. */
class EquipmentCreateView : public PopupBaseView
{
public:
    static EquipmentCreateView* create(int itemId);
    void playClose();
};
