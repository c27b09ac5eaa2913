/*
 * No view is made here: create() gives its caller null.
 */
#include "view/popup/SacrificePopUpView.h"

#include "engine/base/Log.h"

SacrificePopUpView* SacrificePopUpView::create()
{
    PENDING();
    return nullptr;
}
