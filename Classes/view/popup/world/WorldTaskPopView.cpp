#include "view/popup/world/WorldTaskPopView.h"

#include "engine/base/Log.h"

WorldTaskPopView* WorldTaskPopView::create()
{
    PENDING();
    return nullptr;
}

void WorldTaskPopView::setRightTabData()
{
    PENDING();
}
