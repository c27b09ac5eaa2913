#include "view/popup/city/SacrificePopUpView.h"

#include "engine/base/Log.h"

SacrificePopUpView* SacrificePopUpView::create()
{
    PENDING();
    return nullptr;
}
