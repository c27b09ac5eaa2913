#pragma once

#include "engine/base/Geometry.h"

class Node;

/** The column of tiles behind a panel. Its tiles stand on each other at their own height, however they are
 * drawn. */
struct TiledGround
{
    const char* frame = "technology_09.png";
    float left = 0;
    float bottom = 0;
    Point anchor;
    float scaleX = 1;
    float scaleY = 1;
    bool fadesIn = false;

    Node* upTo(float top) const;
};
