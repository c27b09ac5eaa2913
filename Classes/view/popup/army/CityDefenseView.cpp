#include "view/popup/army/CityDefenseView.h"

#include "engine/base/Log.h"

CityDefenseView* CityDefenseView::create(int /*buildKey*/)
{
    PENDING();
    return nullptr;
}
