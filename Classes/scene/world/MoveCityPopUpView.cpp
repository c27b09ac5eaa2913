#include "scene/world/MoveCityPopUpView.h"

#include "engine/base/Log.h"

MoveCityPopUpView* MoveCityPopUpView::create(MoveCityType /*type*/, int /*itemId*/)
{
    PENDING();
    return nullptr;
}

void MoveCityPopUpView::addMailUid(const std::string& /*uid*/)
{
    PENDING();
}

void MoveCityPopUpView::setAlMoveType(int /*type*/)
{
    PENDING();
}
