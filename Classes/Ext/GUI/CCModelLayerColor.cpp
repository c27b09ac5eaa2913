#include "Ext/GUI/CCModelLayerColor.h"

#include "Ext/GUI/TouchInside.h"

CCModelLayerColor* CCModelLayerColor::create()
{
    return createWith<CCModelLayerColor>(&LayerColor::init);
}

CCModelLayerColor::CCModelLayerColor(bool restraintTouchInside) : m_restraintTouchInside(restraintTouchInside)
{
    setTouchMode(TouchMode::oneByOne);
    setTouchPriority(1);
    setTouchEnabled(true);
}

bool CCModelLayerColor::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return isNodeVisible(this) && (!m_restraintTouchInside || isTouchInside(this, touch));
}

void CCModelLayerColor::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // The function may be replaced, or the popup closed, by what it does.
    const auto function = m_touchFunction;
    if (function)
        function(touch);
}
