#include "view/popup/settings/SetAccountView.h"

#include "engine/base/Log.h"

SetAccountView* SetAccountView::create()
{
    PENDING();
    return nullptr;
}
