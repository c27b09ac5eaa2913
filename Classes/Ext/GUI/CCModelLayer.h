#pragma once

#include "engine/node/Layer.h"

/** Takes every touch that reaches it while it is visible, so that nothing underneath can be touched. */
class CCModelLayer : public Layer
{
public:
    static CCModelLayer* create();
    explicit CCModelLayer(bool restraintTouchInside = true);
    virtual bool getRestraintTouchInside() { return m_restraintTouchInside; }
    /** Whether only touches inside its own box are taken. */
    virtual void setRestraintTouchInside(bool restraint) { m_restraintTouchInside = restraint; }

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

private:
    bool m_restraintTouchInside;
};
