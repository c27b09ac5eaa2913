#include "model/GoldExchangeItem.h"

#include "engine/base/Log.h"

GoldExchangeItem::GoldExchangeItem(ValueDict* /*entry*/)
{
    PENDING();
}

std::string GoldExchangeItem::toString()
{
    PENDING();
    return {};
}
