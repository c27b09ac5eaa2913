#pragma once

#include "Ext/GUI/CCLineBatchedSprite.h"

class AtlasNode;
class SpriteFrame;

/**
 * The same band with a frame of a sheet, which must hold the footprints twice. A line of more than 800 points
 * can fade out towards its middle.
 */
class CCLineSprite : public Node
{
public:
    /** Null without a frame. */
    static CCLineSprite* create(SpriteFrame* frame, const Point& start, const Point& end,
                                float width = lineDefault, float speed = lineDefault, bool fades = false);
    CCLineSprite(const Point& start, const Point& end, float width, float speed, bool fades);

    using Node::init;
    virtual bool init(SpriteFrame* frame);
    void initAtlasQuad();
    /** How far the picture has slid: 0 to 1. */
    void updateAtlasTexCoords(float progress);
    void changeUpdatingSpeed(float speed);

    void onEnter() override;
    void onExit() override;
    void update(float seconds) override;

private:
    Point m_start;
    Point m_end;
    float m_width;
    float m_speed;
    bool m_fades;

    Rect m_frame;
    bool m_frameRotated = false;
    float m_tileWidth = 0; // half the frame's
    float m_length = 0;
    unsigned m_tileCount = 0; // whole ones
    float m_remainder = 0;    // the width of the last one
    float m_progress = 0;
    AtlasNode* m_atlas = nullptr; // the only child
};
