#include "Ext/GUI/CCSliderBar.h"

#include "engine/base/Log.h"

CCSliderBar* CCSliderBar::createSlider(NineSprite* /*background*/, Sprite* /*progress*/, Sprite* /*thumb*/)
{
    PENDING();
    return nullptr;
}

void CCSliderBar::setProgressScaleX(float /*scale*/)
{
    PENDING();
}
