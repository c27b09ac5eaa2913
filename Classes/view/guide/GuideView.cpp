#include "view/guide/GuideView.h"

#include "engine/base/Log.h"

GuideView* GuideView::create()
{
    PENDING();
    return nullptr;
}
