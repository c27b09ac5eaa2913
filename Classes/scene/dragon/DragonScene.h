#pragma once

#include "Ext/ITouchDelegate.h"
#include "engine/node/Layer.h"

/** The dragon valley. */
class DragonScene : public Layer, public ITouchDelegate
{
public:
    static DragonScene* create();
    /** Null while the player is elsewhere. */
    static DragonScene* instance();
    void leaveDragonScene();
    /** Moves the camera to the building and points at it. */
    void onMoveToBuildAndPlay(int buildKey, bool stay = false);
};
