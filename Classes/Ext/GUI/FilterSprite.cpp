/*
 * Draws a sprite through a shader that multiplies each pixel by a 4 x 4 matrix and then adds one
 * number to red, green and blue. The program is chosen in initWithTexture, setParam turns contrast
 * and saturation into the matrix, and setUniforms hands matrix and offset to the program.
 */
#include "Ext/GUI/FilterSprite.h"

#include "Ext/GUI/ShaderUtils.h"
#include "engine/draw/GLProgram.h"
#include "engine/draw/SpriteFrameCache.h"

static constexpr const char* filter = R"(
varying vec4 v_fragmentColor;
varying vec2 v_texCoord;
uniform mat4 filterMat;
uniform float filterVec;
void main()
{
    vec4 color = filterMat * (v_fragmentColor * texel(v_texCoord));
    if (color.a <= 0.0)
        discard;
    gl_FragColor = color + vec4(vec3(filterVec), 0.0);
}
)";

FilterSprite* FilterSprite::create(const std::string& file)
{
    return createWith<FilterSprite>(static_cast<bool (Sprite::*)(const std::string&)>(&Sprite::initWithFile),
                                    file);
}

FilterSprite* FilterSprite::create(const std::string& file, const Rect& rect)
{
    return createWith<FilterSprite>(
        static_cast<bool (Sprite::*)(const std::string&, const Rect&)>(&Sprite::initWithFile), file, rect);
}

FilterSprite* FilterSprite::createWithSpriteFrame(SpriteFrame* frame)
{
    return frame ? createWith<FilterSprite>(&Sprite::initWithSpriteFrame, frame) : nullptr;
}

FilterSprite* FilterSprite::createWithSpriteFrameName(const std::string& name)
{
    return createWithSpriteFrame(SpriteFrameCache::shared()->spriteFrameByName(name));
}

bool FilterSprite::initWithTexture(Texture* texture, const Rect& rect, bool rotated)
{
    if (!Sprite::initWithTexture(texture, rect, rotated))
        return false;
    setShaderProgram(ShaderUtils::getSpriteProgram("FilterSprite", filter, texture));
    return true;
}

// Overwrites a matrix given through setFilterMat. The other way round, setFilterMat leaves the
// offset of the last setParam in force.
void FilterSprite::setParam(const Color3B& color, float brightness, float contrast, float saturation)
{
    setColor(color);
    m_brightness = brightness;
    m_contrast = contrast;
    m_saturation = saturation;
    // Each channel moves towards the picture's luma.
    const float r = (1 - saturation) * 0.3086f;
    const float g = (1 - saturation) * 0.6094f;
    const float b = (1 - saturation) * 0.0820f;
    const float s = saturation;
    const float c = contrast;
    // With saturation 0 and contrast 1, all three channels become 0.3086 R + 0.6094 G + 0.0820 B,
    // a grey. The weights add up to 1, so a grey pixel stays the same at any saturation.
    m_filterMat = {c * (s + r), c * r, c * r,       0, c * g, c * (s + g), c * g, 0,
                   c * b,       c * b, c * (s + b), 0, 0,     0,           0,     1};
}

void FilterSprite::setUniforms(GLProgram& program)
{
    program.setUniformMatrix4(program.getUniformLocation("filterMat"), m_filterMat.data());
    // Contrast turns around the middle: at contrast 2 the offset is -0.5, so 0.5 stays 0.5 and
    // 0.75 becomes 1.
    program.setUniform(program.getUniformLocation("filterVec"), m_brightness + (1 - m_contrast) / 2);
}
