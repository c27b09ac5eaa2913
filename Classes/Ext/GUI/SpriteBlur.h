#pragma once

#include "engine/draw/Sprite.h"

#include <string>

class RefObject;

class SpriteBlur : public Sprite
{
public:
    static SpriteBlur* create(const std::string& file);
    void setBlurSize(float size);
    /** Back in the foreground the old program is lost. */
    void listenBackToForeground(RefObject* object);
};
