#pragma once

#include "view/popup/PopupBaseView.h"

/** What the player's march finds in a monster camp. */
class MonsterAttackDetailView : public PopupBaseView
{
public:
    static MonsterAttackDetailView* create(unsigned index);
    /** The camp's main tile. */
    unsigned getIndex() const { return m_index; }

private:
    unsigned m_index = 0;
};
