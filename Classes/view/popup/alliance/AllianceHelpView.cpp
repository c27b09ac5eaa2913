#include "view/popup/alliance/AllianceHelpView.h"

#include "engine/base/Log.h"

AllianceHelpView* AllianceHelpView::create()
{
    PENDING();
    return nullptr;
}
