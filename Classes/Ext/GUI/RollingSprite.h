#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/draw/SpriteBatch.h"

#include <string>

/** A band of one picture, as wide as the window, that runs to the left without end. */
class RollingSprite : public Node
{
public:
    /** Points a second. */
    static RollingSprite* create(const std::string& frameName, float speed);

    void onEnter() override;
    /** The band is gone for good. */
    void onExit() override;
    void update(float seconds) override;

private:
    void layTiles(const std::string& frameName);

    float m_speed = 0;
    CCSafeObject<SpriteBatch> m_batch;
};
