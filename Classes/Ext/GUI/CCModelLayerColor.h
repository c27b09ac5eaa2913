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
    void setTouchFunction(const std::function<void(Touch*)>& function) { m_touchFunction = function; }
    virtual bool getRestraintTouchInside() { return m_restraintTouchInside; }
    virtual void setRestraintTouchInside(bool restraint) { m_restraintTouchInside = restraint; }

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    std::function<void(Touch*)> m_touchFunction;
    bool m_restraintTouchInside;
};
