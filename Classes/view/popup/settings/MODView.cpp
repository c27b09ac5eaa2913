#include "view/popup/settings/MODView.h"

#include "engine/base/Log.h"

MODView* MODView::create()
{
    PENDING();
    return nullptr;
}
