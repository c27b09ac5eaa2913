#pragma once

#include "view/guiExt/DropRdCCB.h"

/** A rain of one resource whose pieces fly on to a counter. */
class QBTitansDropGoldUI : public DropRdCCB
{
public:
    static QBTitansDropGoldUI* create(int resourceType);
    /** Where they fly, in this node's space. */
    void setGoldPos(const Point& place) { m_goldPos = place; }
    void onMoveGold(float seconds);

    void onEnter() override;

private:
    Point m_goldPos;
};
