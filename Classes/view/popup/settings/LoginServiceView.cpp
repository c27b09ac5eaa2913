#include "view/popup/settings/LoginServiceView.h"

#include "engine/base/Log.h"

LoginServiceView* LoginServiceView::create(int /*kind*/)
{
    PENDING();
    return nullptr;
}
