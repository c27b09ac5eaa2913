#pragma once

#include "Ext/GUI/ShaderSprite.h"

#include <array>
#include <string>

/** Drawn through a colour filter. */
class FilterSprite : public ShaderSprite
{
public:
    /** 4 x 4, column by column. */
    using Matrix = std::array<float, 16>;

    // Null when the picture can't be had.
    static FilterSprite* create(const std::string& file);
    static FilterSprite* create(const std::string& file, const Rect& rect);
    static FilterSprite* createWithSpriteFrame(SpriteFrame* frame);
    static FilterSprite* createWithSpriteFrameName(const std::string& name);

    using Sprite::initWithTexture;
    bool initWithTexture(Texture* texture, const Rect& rect, bool rotated = false) override;

    /** Brightness 0, contrast 1 and saturation 1 leave the picture as it is. */
    void setParam(const Color3B& color, float brightness, float contrast, float saturation);
    void setFilterMat(const Matrix& matrix) { m_filterMat = matrix; }

protected:
    void setUniforms(GLProgram& program) override;

private:
    Matrix m_filterMat{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};
    float m_brightness = 0;
    float m_contrast = 1;
    float m_saturation = 1;
};
