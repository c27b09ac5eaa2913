#include "view/guiExt/FlyCBuildTitleView.h"

#include "engine/base/Log.h"

FlyCBuildTitleView* FlyCBuildTitleView::create()
{
    PENDING();
    return nullptr;
}

void FlyCBuildTitleView::onShowInfo(const std::string& /*title*/, int /*exp*/, int /*power*/)
{
    PENDING();
}
