#include "view/popup/alliance/AllianceSignView.h"

#include "engine/base/Log.h"

AllianceSignView* AllianceSignView::create(int /*unused*/)
{
    PENDING();
    return nullptr;
}
