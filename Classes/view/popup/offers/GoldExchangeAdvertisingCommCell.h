#pragma once

#include "engine/node/Node.h"

class GoldExchangeItem;

/** The common banner of an offer. */
class GoldExchangeAdvertisingCommCell : public Node
{
public:
    static GoldExchangeAdvertisingCommCell* create(GoldExchangeItem* pack);
    Rect getCostBtnRect();
};
