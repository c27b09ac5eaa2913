#include "Ext/GUI/CCModelLayerColor.h"

#include "engine/base/Log.h"

CCModelLayerColor* CCModelLayerColor::create()
{
    PENDING();
    return createWith<CCModelLayerColor>(&LayerColor::init);
}

CCModelLayerColor::CCModelLayerColor(bool /*restraintTouchInside*/)
{
    PENDING();
}

void CCModelLayerColor::setTouchFunction(const std::function<void(Touch*)>& /*function*/)
{
    PENDING();
}

bool CCModelLayerColor::getRestraintTouchInside()
{
    PENDING();
    return true;
}

void CCModelLayerColor::setRestraintTouchInside(bool /*restraint*/)
{
    PENDING();
}
