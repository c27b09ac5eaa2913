/*
 * No view is shown here: show() gives its caller null.
 */
#include "view/popup/PropSpeedupView.h"

#include "engine/base/Log.h"

PropSpeedupView* PropSpeedupView::show(int /*propType*/, int /*buildKey*/, int /*qid*/)
{
    PENDING();
    return nullptr;
}
