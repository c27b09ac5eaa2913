/*
 * Returns null from create, whatever text or alignment is passed.
 */
#include "view/popup/TipsView.h"

#include "engine/base/Log.h"

TipsView* TipsView::create(const std::string& /*text*/, int /*alignment*/)
{
    PENDING();
    return nullptr;
}
