/*
 * Leaves amounts, target, selector and texts unused, calls PENDING and returns empty braces, which
 * are null for a pointer.
 */
#include "view/popup/ConfirmLackSilverView.h"

#include "engine/base/Log.h"

ConfirmLackSilverView* ConfirmLackSilverView::create(int /*amount*/, int /*gold*/, RefObject* /*target*/,
                                                     Handler<> /*selector*/, const std::string& /*tipText*/,
                                                     const std::string& /*buttonText*/)
{
    PENDING();
    return {};
}
