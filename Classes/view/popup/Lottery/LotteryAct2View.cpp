#include "view/popup/Lottery/LotteryAct2View.h"

#include "engine/base/Log.h"

LotteryAct2View* LotteryAct2View::create()
{
    PENDING();
    return nullptr;
}
