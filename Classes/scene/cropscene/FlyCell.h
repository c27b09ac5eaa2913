#pragma once

#include "engine/node/Node.h"

#include <string>

class SpriteBatch;

/** A picture that flies over the city. */
class FlyCell : public Node
{
public:
    static FlyCell* create(const Point& start, const Point& end, int kind, const std::string& prefix,
                           int frameCount, SpriteBatch* batch, float delay);
    /** On two arcs. */
    static FlyCell* createCircle(const Point& start, const Point& end, const std::string& prefix,
                                 int frameCount, SpriteBatch* batch, float delay, float bend1, float bend2);
    /** A light that rises without end; its first rise starts at phase / phaseCount of the height. */
    static FlyCell* createCycleLight(const std::string& frameName, float height, int phase, int phaseCount,
                                     SpriteBatch* batch, const Color3B& color, const Point& base);
};
