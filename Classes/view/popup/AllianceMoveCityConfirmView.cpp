/*
 * Calls PENDING and returns null, so the caller gets no view.
 */
#include "view/popup/AllianceMoveCityConfirmView.h"

#include "engine/base/Log.h"

AllianceMoveCityConfirmView* AllianceMoveCityConfirmView::create()
{
    PENDING();
    return nullptr;
}
