#pragma once

#include "engine/node/Layer.h"

class CCModelLayerColor;
class Sprite;

/** The spinning wait sign, over a mask that takes the touches. */
class WaitInterface : public Layer
{
public:
    /**
     * Makes one and adds it to the parent; a negative opacity leaves the mask out, a delay hides it at first.
     */
    static WaitInterface* show(Node* parent, const Point& centre, const Size& size, int maskOpacity,
                               float delay);
    /** From its parent, which releases it. */
    void remove();

private:
    void addMask(const Point& centre, const Size& size, int opacity);
    void addSign(const Point& centre);
    void doShowAni(float seconds);

    // Children, hidden until the delay is over
    CCModelLayerColor* m_mask = nullptr;
    Sprite* m_sign = nullptr;
};
