#pragma once

#include "engine/node/Layer.h"

/** Darkens a kingdom that is not the player's. */
class QJMapMaskLayer : public LayerColor
{
public:
    static QJMapMaskLayer* create(const Color4B& color, float width, float height);

    int getserverId() const { return serverId; }
    void setserverId(int id) { serverId = id; }

private:
    int serverId = 0;
};
