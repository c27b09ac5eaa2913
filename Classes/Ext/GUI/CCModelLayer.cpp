#include "Ext/GUI/CCModelLayer.h"

#include "engine/base/Log.h"

CCModelLayer* CCModelLayer::create()
{
    PENDING();
    return createWith<CCModelLayer>(&Layer::init);
}

CCModelLayer::CCModelLayer(bool /*restraintTouchInside*/)
{
    PENDING();
}

bool CCModelLayer::getRestraintTouchInside()
{
    PENDING();
    return true;
}

void CCModelLayer::setRestraintTouchInside(bool /*restraint*/)
{
    PENDING();
}
