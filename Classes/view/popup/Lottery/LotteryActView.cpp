#include "view/popup/Lottery/LotteryActView.h"

#include "engine/base/Log.h"

LotteryActView* LotteryActView::create(bool /*unused*/)
{
    PENDING();
    return nullptr;
}
