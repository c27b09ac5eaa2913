#pragma once

#include "Ext/CCAniNode.h"

/** The burst where the player taps to speed up. */
class SpeedUpClickEffect : public CCAniNode
{
public:
    static SpeedUpClickEffect* create();
    void play();
    void show();
    void hide();
};
