#include "view/popup/settings/HowToPlayView.h"

#include "engine/base/Log.h"

HowToPlayView* HowToPlayView::create()
{
    PENDING();
    return nullptr;
}
