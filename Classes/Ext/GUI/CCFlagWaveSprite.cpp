#include "Ext/GUI/CCFlagWaveSprite.h"

#include "Ext/GUI/ShaderUtils.h"
#include "engine/director/Director.h"
#include "engine/draw/GLProgram.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/draw/Texture.h"

namespace
{
constexpr float margin = 0.1f; // above and below, as a share of the height: room for the waves

// The time starts anew every ten seconds, after whole waves, so that the flag doesn't jerk. What lies beside
// the picture in its sheet stays hidden.
constexpr const char* wave = R"(
varying vec4 v_fragmentColor;
varying vec2 v_texCoord;
uniform float sinWidth;
uniform float sinHeight;
uniform vec2 uniformT;
uniform vec2 frameV;
void main()
{
    float phase = 100.530965 * fract(u_time.x);
    float shift = cos(sinWidth * v_texCoord.x - phase) * sinHeight * (v_texCoord.x - uniformT.x) * 10.0;
    vec2 place = vec2(v_texCoord.x, v_texCoord.y + shift);
    float inside = step(frameV.x, place.y) * step(place.y, frameV.y);
    gl_FragColor = v_fragmentColor * texel(place) * inside;
}
)";
} // namespace

CCFlagWaveSprite* CCFlagWaveSprite::create(SpriteFrame* frame)
{
    return createWith<CCFlagWaveSprite>(&Sprite::initWithSpriteFrame, frame);
}

bool CCFlagWaveSprite::initWithSpriteFrame(SpriteFrame* frame)
{
    if (!frame || !frame->getTexture() || !Sprite::initWithSpriteFrame(frame))
        return false;
    Rect rect = frame->getRect();
    const auto pixelsHigh = static_cast<float>(getTexture()->getPixelsHigh());
    m_sinWidth = 7 * static_cast<float>(getTexture()->getPixelsWide()) / rect.size.width;
    m_sinHeight = 0.12f * rect.size.height / pixelsHigh;
    // Half a pixel inside, so that no neighbour flows in.
    m_top = (rect.minY() + 0.5f) / pixelsHigh;
    m_bottom = (rect.maxY() - 0.5f) / pixelsHigh;

    rect.origin.y -= margin * rect.size.height;
    rect.size.height *= 1 + 2 * margin;
    m_corner =
        Point(rect.minX() / static_cast<float>(getTexture()->getPixelsWide()), rect.minY() / pixelsHigh);
    setTextureRect(rect);
    setShaderProgram(ShaderUtils::getSpriteProgram("CCFlagWaveSprite", wave, getTexture()));
    return true;
}

/** The free end hangs, and a little nearer to the pole. */
void CCFlagWaveSprite::updateQuad()
{
    Sprite::updateQuad();
    Quad& corners = quad();
    for (Vertex* vertex : {&corners.topLeft, &corners.bottomLeft, &corners.topRight, &corners.bottomRight})
    {
        const float u = vertex->u - m_corner.x;
        const float v = vertex->v - m_corner.y;
        vertex->x -= 200 * u;
        vertex->y -= 300 * u + 4000 * u * v;
    }
}

void CCFlagWaveSprite::draw()
{
    if (!getParent())
        return;
    const Point place = getParent()->convertToWorldSpace(getPosition());
    const Size window = Director::shared()->getWinSize();
    if (place.x >= -200 && place.x <= window.width + 200 && place.y >= -100 && place.y <= window.height + 100)
        ShaderSprite::draw();
}

void CCFlagWaveSprite::setUniforms(GLProgram& program)
{
    program.setUniform(program.getUniformLocation("sinWidth"), m_sinWidth);
    program.setUniform(program.getUniformLocation("sinHeight"), m_sinHeight);
    program.setUniform(program.getUniformLocation("uniformT"), m_corner.x, m_corner.y);
    program.setUniform(program.getUniformLocation("frameV"), m_top, m_bottom);
}
