/*
 * Returns null from create, whatever text, height or alignment is passed.
 */
#include "view/popup/TipsGuideView.h"

#include "engine/base/Log.h"

TipsGuideView* TipsGuideView::create(const std::string& /*text*/, float /*y*/, int /*alignment*/)
{
    PENDING();
    return nullptr;
}
