#pragma once

#include "Ext/GUI/ShaderSprite.h"

/** Waves like a flag whose pole is at its left edge. Far off screen it costs nothing. */
class CCFlagWaveSprite : public ShaderSprite
{
public:
    /** Null without a frame. */
    static CCFlagWaveSprite* create(SpriteFrame* frame);
    bool initWithSpriteFrame(SpriteFrame* frame) override;
    void draw() override;

protected:
    void updateQuad() override;
    void setUniforms(GLProgram& program) override;

private:
    // Texture coordinates.
    Point m_corner; // upper left, of the picture with its margins
    float m_top = 0;
    float m_bottom = 0;
    float m_sinWidth = 0;
    float m_sinHeight = 0;
};
