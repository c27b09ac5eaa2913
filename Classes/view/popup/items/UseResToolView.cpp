#include "view/popup/items/UseResToolView.h"

#include "engine/base/Log.h"

UseResToolView* UseResToolView::create(int /*resourceType*/, const std::string& /*ownerInfo*/,
                                       const std::string& /*from*/)
{
    PENDING();
    return nullptr;
}
