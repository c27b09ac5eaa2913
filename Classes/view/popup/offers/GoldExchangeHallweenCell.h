#pragma once

#include "engine/node/Node.h"

class GoldExchangeItem;

/** A seasonal banner of an offer. */
class GoldExchangeHallweenCell : public Node
{
public:
    static GoldExchangeHallweenCell* create(GoldExchangeItem* pack);
    Rect getCostBtnRect();
};
