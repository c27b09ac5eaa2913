#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/node/Node.h"

#include <string>

class ActionInterval;
class Sprite;
class SpriteBatch;

/**
 * A picture that flies to its end and goes. Its sprite lies in the batch, in whose points the ways are; the
 * cell itself only has to stand somewhere in the scene.
 */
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
    FlyCell();
    ~FlyCell() override;

private:
    bool initFlyCell(const Point& start, const Point& end, int kind, const std::string& prefix,
                     int frameCount, SpriteBatch* batch, float delay);
    bool initCircleFly(const Point& start, const Point& end, const std::string& prefix, int frameCount,
                       SpriteBatch* batch, float delay, float bend1, float bend2);
    bool initCycleLight(const std::string& frameName, float height, int phase, int phaseCount,
                        SpriteBatch* batch, const Color3B& color, const Point& base);
    bool addSprite(const std::string& pattern, int frameCount, SpriteBatch* batch, const Point& start,
                   float scale);
    void fly(float delay, float fadeTime, ActionInterval* way);
    void onFlyCellDelete();
    /** One rise of the light; an object marks the first. */
    void onFlyCellCycle(RefObject* first);

    CCSafeObject<Sprite> m_sprite;
    int m_kind = 0; // the display's picture that jumps at the end
    float m_height = 0;
    int m_phase = 0;
    int m_phaseCount = 1;
    Point m_base;
};
