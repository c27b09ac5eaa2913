#include "view/popup/alliance/AllianceFunView.h"

#include "engine/base/Log.h"

AllianceFunView* AllianceFunView::create()
{
    PENDING();
    return nullptr;
}
