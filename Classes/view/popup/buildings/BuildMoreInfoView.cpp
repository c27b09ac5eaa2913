#include "view/popup/buildings/BuildMoreInfoView.h"

#include "engine/base/Log.h"

BuildMoreInfoView* BuildMoreInfoView::create(int /*buildKey*/, bool /*flag*/, int /*source*/)
{
    PENDING();
    return nullptr;
}
