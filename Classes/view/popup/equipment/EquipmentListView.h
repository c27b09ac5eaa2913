#pragma once

#include "view/popup/PopupBaseView.h"

/** What can be forged for a site. */
class EquipmentListView : public PopupBaseView
{
public:
    static EquipmentListView* create(int site);
};
