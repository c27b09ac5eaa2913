#include "view/popup/alliance/AllianceWarView.h"

#include "engine/base/Log.h"

AllianceWarView* AllianceWarView::create(int /*tab*/)
{
    PENDING();
    return nullptr;
}
