#include "view/popup/offers/RechargeACTVCell.h"

#include "engine/base/Log.h"

RechargeACTVCell* RechargeACTVCell::create(int /*kind*/)
{
    PENDING();
    return nullptr;
}

RechargeACTVCell* RechargeACTVCell::createDailyRwd(int /*kind*/)
{
    PENDING();
    return nullptr;
}
