/*
 * Draws a picture in shades of gray through a fragment shader of its own, which initWithTexture
 * sets; the create functions differ in where the picture comes from.
 */
#include "Ext/GUI/CCGraySprite.h"

#include "Ext/GUI/ShaderUtils.h"
#include "engine/base/Log.h"
#include "engine/draw/SpriteFrameCache.h"

static constexpr const char* gray = R"(
varying vec2 v_texCoord;
void main()
{
    vec4 color = texel(v_texCoord);
    gl_FragColor = vec4(vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114))), color.a);
}
)";

CCGraySprite* CCGraySprite::create(const std::string& file)
{
    // The cast picks the overload that takes only a file name.
    return createWith<CCGraySprite>(static_cast<bool (Sprite::*)(const std::string&)>(&Sprite::initWithFile),
                                    file);
}

CCGraySprite* CCGraySprite::createWithSpriteFrame(SpriteFrame* frame)
{
    return frame ? createWith<CCGraySprite>(&Sprite::initWithSpriteFrame, frame) : nullptr;
}

CCGraySprite* CCGraySprite::createWithSpriteFrameName(const std::string& name)
{
    SpriteFrame* frame = SpriteFrameCache::shared()->spriteFrameByName(name);
    EXPECT_THAT_OR_LOG(frame, "Invalid spriteFrameName: %s", name.c_str());
    return createWithSpriteFrame(frame);
}

bool CCGraySprite::initWithTexture(Texture* texture, const Rect& rect, bool rotated)
{
    if (!Sprite::initWithTexture(texture, rect, rotated))
        return false;
    setShaderProgram(ShaderUtils::getSpriteProgram("CCGraySprite", gray, texture));
    return true;
}
