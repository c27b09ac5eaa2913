#pragma once

#include "engine/base/RefObject.h"

/** How long the player's free buff lasts. The log-in and the status items set it, the display counts it down.
 */
class FreeBuffController : public RefObject
{
public:
    static FreeBuffController* getInstance();
    static void purgeData();
    bool init();
    bool getShowFreeBuff();

    double m_freeBuffTime = 0; // seconds left
};
