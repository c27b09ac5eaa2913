/*
 * Draws a sprite through a shader that lights only a narrow moving strip of its picture.
 * Initialisation sets up the sprite first, because the texture it gets decides which variant of
 * the program is fetched. Before each draw, setUniforms tells the shared program where this
 * sprite's picture lies in its texture.
 */
#include "Ext/GUI/SaoGuangEffectSprite.h"

#include "Ext/GUI/ShaderUtils.h"
#include "engine/draw/GLProgram.h"
#include "engine/draw/SpriteFrame.h"

#include <algorithm>

// Texture coordinates and seconds. The glint travels on for half a picture before it starts again.
static constexpr const char* sweep = R"(
varying vec4 v_fragmentColor;
varying vec2 v_texCoord;
uniform float totalW;
uniform float startX;
const float speed = 0.4;
const float radius = 0.02;
void main()
{
    float way = 1.5 * totalW + 2.0 * radius;
    float centre = mod(u_time.y * speed - way, way) + startX - radius;
    float away = abs(v_texCoord.x - centre);
    float light = sqrt(max(radius - away, 0.0) / radius);
    gl_FragColor = v_fragmentColor * texel(v_texCoord) * light;
}
)";

SaoGuangEffectSprite* SaoGuangEffectSprite::create(SpriteFrame* frame)
{
    return createWith<SaoGuangEffectSprite>(&Sprite::initWithSpriteFrame, frame);
}

bool SaoGuangEffectSprite::initWithSpriteFrame(SpriteFrame* frame)
{
    if (!frame || !Sprite::initWithSpriteFrame(frame))
        return false;
    setShaderProgram(ShaderUtils::getSpriteProgram("saoguang", sweep, getTexture()));
    return true;
}

void SaoGuangEffectSprite::setUniforms(GLProgram& program)
{
    // Sorted, so that totalW stays positive if the picture is mirrored: 0.5 and 0.25 give a left
    // of 0.25 and a width of 0.25.
    const auto [left, right] = std::minmax(getQuad().topLeft.u, getQuad().bottomRight.u);
    program.setUniform(program.getUniformLocation("totalW"), right - left);
    program.setUniform(program.getUniformLocation("startX"), left);
}
