#pragma once

#include "engine/draw/Sprite.h"

#include <string>

class SpriteFrame;

/** Drawn through a colour filter. */
class FilterSprite : public Sprite
{
public:
    static FilterSprite* create(const std::string& file);
    static FilterSprite* createWithSpriteFrame(SpriteFrame* frame);
    static FilterSprite* createWithSpriteFrameName(const std::string& name);
    void setParam(const Color3B& color, float brightness, float contrast, float saturation);
};
