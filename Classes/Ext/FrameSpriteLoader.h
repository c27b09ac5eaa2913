#pragma once

#include "engine/base/RefObject.h"

/** Posts "spriteLoadComplete" on the frame after a scene's sheets were loaded. */
class FrameSpriteLoader : public RefObject
{
public:
    static FrameSpriteLoader* getInstance();
    /** Starting again before the notice keeps it a single one. */
    void start();
    void update(float seconds) override;
};
