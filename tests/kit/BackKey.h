#pragma once

#include "engine/input/TouchDispatcher.h"
#include "kit/Hesitation.h"

/** By a player who reads first what has just opened, as he does before a tap. */
inline void pressBackKey()
{
    if (beforeTouch)
        beforeTouch(nullptr);
    KeyDispatcher::shared()->backClicked();
}
