/*
 * Claims a touch at its start, provided that the layer is visible and, while the restraint is on,
 * that the touch lies inside it.
 */
#include "Ext/GUI/CCModelLayer.h"

#include "Ext/GUI/TouchInside.h"

CCModelLayer* CCModelLayer::create()
{
    return createWith<CCModelLayer>(&Layer::init);
}

CCModelLayer::CCModelLayer(bool restraintTouchInside) : m_restraintTouchInside(restraintTouchInside)
{
    setTouchMode(TouchMode::oneByOne);
    setTouchPriority(1);
    setTouchEnabled(true);
}

bool CCModelLayer::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return isNodeVisible(this) && (!m_restraintTouchInside || isTouchInside(this, touch));
}
