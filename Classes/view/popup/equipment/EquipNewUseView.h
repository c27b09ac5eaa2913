#pragma once

#include "view/popup/PopupBaseView.h"

/** Wears equipment at a site. */
class EquipNewUseView : public PopupBaseView
{
public:
    static EquipNewUseView* create(int site, int mode);

    int m_site = 0;
};
