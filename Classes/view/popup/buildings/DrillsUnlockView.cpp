#include "view/popup/buildings/DrillsUnlockView.h"

#include "engine/base/Log.h"

DrillsUnlockView* DrillsUnlockView::create(int /*buildKey*/, int /*pos*/)
{
    PENDING();
    return nullptr;
}
