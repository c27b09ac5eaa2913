#pragma once

#include "engine/base/Geometry.h"

/** 24 bytes, as every program reads them. */
struct Vertex
{
    float x = 0;
    float y = 0;
    float z = 0;
    Color4B color;
    float u = 0;
    float v = 0;
};
static_assert(sizeof(Vertex) == 24);

/** A strip of four. */
struct Quad
{
    Vertex topLeft;
    Vertex bottomLeft;
    Vertex topRight;
    Vertex bottomRight;
};
