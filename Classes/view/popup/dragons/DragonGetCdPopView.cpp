#include "view/popup/dragons/DragonGetCdPopView.h"

#include "engine/base/Log.h"

DragonGetCdPopView* DragonGetCdPopView::create()
{
    PENDING();
    return nullptr;
}
