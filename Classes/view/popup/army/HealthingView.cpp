#include "view/popup/army/HealthingView.h"

#include "engine/base/Log.h"

HealthingView* HealthingView::create(int /*buildKey*/)
{
    PENDING();
    return nullptr;
}
