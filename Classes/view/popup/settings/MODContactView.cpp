#include "view/popup/settings/MODContactView.h"

#include "engine/base/Log.h"

MODContactView* MODContactView::create()
{
    PENDING();
    return nullptr;
}
