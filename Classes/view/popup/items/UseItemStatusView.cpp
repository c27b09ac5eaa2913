#include "view/popup/items/UseItemStatusView.h"

#include "engine/base/Log.h"

UseItemStatusView* UseItemStatusView::create(int /*kind*/, const std::string& /*title*/,
                                             const std::string& /*description*/)
{
    PENDING();
    return nullptr;
}
