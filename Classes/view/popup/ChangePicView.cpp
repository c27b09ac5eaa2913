/*
 * Calls PENDING and returns null, so there is no view to add.
 */
#include "view/popup/ChangePicView.h"

#include "engine/base/Log.h"

ChangePicView* ChangePicView::create()
{
    PENDING();
    return nullptr;
}
