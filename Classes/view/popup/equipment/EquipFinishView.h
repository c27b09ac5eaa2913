#pragma once

#include "view/popup/PopupBaseView.h"

/** A piece of equipment is forged. */
class EquipFinishView : public PopupBaseView
{
public:
    static EquipFinishView* create(int itemId);
    /** The site whose view lies below it. */
    void setCurPopType(int site) { m_curPopType = site; }

private:
    int m_curPopType = -1;
};
