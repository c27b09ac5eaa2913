#pragma once

#include "engine/draw/Sprite.h"

#include <vector>

/** Shoots volley after volley from its own origin, an arrow for each of its targets. */
class ArroRain : public Sprite
{
public:
    /** Not autoreleased. */
    static ArroRain* create(float unused, float interval);
    bool init() override;

private:
    void countFlyPoints() {}
    void runPlayAction(float seconds);
    void playArrowRain();

    float m_interval = 0;
    std::vector<Point> m_targets;
};
