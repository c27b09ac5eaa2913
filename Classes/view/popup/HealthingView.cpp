/*
 * Gives null for every buildKey, so callers get no view.
 */
#include "view/popup/HealthingView.h"

#include "engine/base/Log.h"

HealthingView* HealthingView::create(int /*buildKey*/)
{
    PENDING();
    return nullptr;
}
