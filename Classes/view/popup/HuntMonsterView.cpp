/*
 * Gives null on each call, so there is no view to open.
 */
#include "view/popup/HuntMonsterView.h"

#include "engine/base/Log.h"

HuntMonsterView* HuntMonsterView::create()
{
    PENDING();
    return nullptr;
}
