#include "view/popup/equipment/MateCreateView.h"

#include "engine/base/Log.h"

MateCreateView* MateCreateView::create(int /*itemId*/, int /*mode*/, int /*count*/, int /*nextCount*/)
{
    PENDING();
    return nullptr;
}
