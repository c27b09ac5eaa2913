#pragma once

#include "engine/node/Layer.h"

#include <functional>

class Touch;

/** The coloured kind: the dimmed ground of popups. Its touch priority is 1. */
class CCModelLayerColor : public LayerColor
{
public:
    static CCModelLayerColor* create();
    explicit CCModelLayerColor(bool restraintTouchInside = true);
    /** Called when a touch that the layer took ends, wherever that is. */
    void setTouchFunction(const std::function<void(Touch*)>& function);
    virtual bool getRestraintTouchInside();
    virtual void setRestraintTouchInside(bool restraint);
};
