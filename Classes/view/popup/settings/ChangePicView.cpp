#include "view/popup/settings/ChangePicView.h"

#include "engine/base/Log.h"

ChangePicView* ChangePicView::create()
{
    PENDING();
    return nullptr;
}
