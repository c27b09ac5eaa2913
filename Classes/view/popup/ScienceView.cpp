/*
 * No view is made here: create() gives its caller null.
 */
#include "view/popup/ScienceView.h"

#include "engine/base/Log.h"

ScienceView* ScienceView::create(int /*buildKey*/, int /*category*/)
{
    PENDING();
    return nullptr;
}
