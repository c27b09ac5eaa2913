#include "view/popup/alliance/AllianceMoveCityConfirmView.h"

#include "engine/base/Log.h"

AllianceMoveCityConfirmView* AllianceMoveCityConfirmView::create()
{
    PENDING();
    return nullptr;
}
