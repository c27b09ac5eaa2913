#pragma once

#include "Ext/GUI/ShaderSprite.h"

/** A glint that sweeps over the picture from left to right, again and again; the rest is clear. */
class SaoGuangEffectSprite : public ShaderSprite
{
public:
    /** Null without a frame. */
    static SaoGuangEffectSprite* create(SpriteFrame* frame);
    bool initWithSpriteFrame(SpriteFrame* frame) override;

protected:
    void setUniforms(GLProgram& program) override;
};
