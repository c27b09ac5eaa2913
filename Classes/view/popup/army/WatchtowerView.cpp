#include "view/popup/army/WatchtowerView.h"

#include "engine/base/Log.h"

WatchtowerView* WatchtowerView::create(int /*buildKey*/)
{
    PENDING();
    return nullptr;
}
