/*
 * No view is made here: create() gives its caller null.
 */
#include "view/popup/RandPackView.h"

#include "engine/base/Log.h"

RandPackView* RandPackView::create()
{
    PENDING();
    return nullptr;
}
