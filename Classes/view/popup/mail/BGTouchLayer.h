#pragma once

#include "engine/input/TouchDelegate.h"
#include "engine/node/Layer.h"

/** Lies behind a list of mails: a tap beside the rows closes the one that has slid open. */
class BGTouchLayer : public Layer
{
public:
    static BGTouchLayer* create(const Size& size);

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(const Size& size);
};
