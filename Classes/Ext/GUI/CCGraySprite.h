#pragma once

#include "engine/draw/Sprite.h"

#include <string>

/** The picture in gray, whatever the sprite's colour and opacity. */
class CCGraySprite : public Sprite
{
public:
    // Null when the picture can't be had.
    static CCGraySprite* create(const std::string& file);
    static CCGraySprite* createWithSpriteFrame(SpriteFrame* frame);
    static CCGraySprite* createWithSpriteFrameName(const std::string& name);

    using Sprite::initWithTexture;
    bool initWithTexture(Texture* texture, const Rect& rect, bool rotated = false) override;
};
