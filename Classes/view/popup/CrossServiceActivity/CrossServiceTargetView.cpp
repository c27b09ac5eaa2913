#include "view/popup/CrossServiceActivity/CrossServiceTargetView.h"

#include "engine/base/Log.h"

CrossServiceTargetView* CrossServiceTargetView::create()
{
    PENDING();
    return nullptr;
}
