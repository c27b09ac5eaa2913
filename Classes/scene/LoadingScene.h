#pragma once

#include "engine/node/Layer.h"

/** The first scene: chooses a server and logs in. */
class LoadingScene : public Layer
{
public:
    static LoadingScene* create();
};
