#include "view/popup/city/MainCityView.h"

#include "engine/base/Log.h"

MainCityView* MainCityView::create(int /*buildKey*/)
{
    PENDING();
    return nullptr;
}
