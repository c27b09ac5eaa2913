#pragma once

#include "Ext/CCAniNode.h"

/** The bar for tapping to speed up. */
class SpeedUpNode : public CCAniNode
{
public:
    static SpeedUpNode* create();
    void showSpeedUpNode();
    void hideSpeedUpNode();
    void refreshQueueNode(int qid);
    void showResSpeedUp();
    void refreshResSpeedUp();
    void setSpeedUpBarPos(const Point& top, const Point& bottom);
};
