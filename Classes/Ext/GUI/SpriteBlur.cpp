/*
 * Draws a sprite through a blur program and builds that program anew after the platform announces
 * a renewed surface. Initialisation registers for the notice, sets a step of one pixel and
 * installs the program; the destructor unregisters. The step reaches the shader through
 * setUniforms.
 */
#include "Ext/GUI/SpriteBlur.h"

#include "Ext/GUI/ShaderUtils.h"
#include "engine/director/NotificationCentre.h"
#include "engine/draw/GLProgram.h"
#include "engine/draw/Texture.h"
#include "engine/files/CCFileUtils.h"
#include "engine/platform/Application.h"

SpriteBlur* SpriteBlur::create(const std::string& file)
{
    return createWith<SpriteBlur>(static_cast<bool (Sprite::*)(const std::string&)>(&Sprite::initWithFile),
                                  file);
}

SpriteBlur::~SpriteBlur()
{
    NotificationCentre::shared()->removeObserver(this, Application::surfaceRenewed);
}

bool SpriteBlur::initWithTexture(Texture* texture, const Rect& rect, bool rotated)
{
    if (!Sprite::initWithTexture(texture, rect, rotated))
        return false;
    // Comes after the base class has succeeded, so a failed start registers nothing.
    NotificationCentre::shared()->addObserver(this, &SpriteBlur::listenBackToForeground,
                                              Application::surfaceRenewed);
    setBlurSize(1);
    initProgram();
    return true;
}

void SpriteBlur::setBlurSize(float size)
{
    // Texture coordinates run from 0 to 1, so size 2 on a 200 by 100 texture gives steps of 0.01
    // and 0.02. Without a texture the step stays as it was.
    if (const Texture* texture = getTexture())
        m_blurStep = Point(size / static_cast<float>(texture->getPixelsWide()),
                           size / static_cast<float>(texture->getPixelsHigh()));
}

void SpriteBlur::initProgram()
{
    // applyShaderProgram takes over the reference that createProgram hands out, so nothing is
    // released here.
    ShaderUtils::applyShaderProgram(
        this, ShaderUtils::createProgram(CCFileUtils::shared()->readFile("Shaders/example_Blur.fsh"), false));
}

void SpriteBlur::listenBackToForeground(RefObject* /*object*/)
{
    setShaderProgram(nullptr);
    initProgram();
}

void SpriteBlur::setUniforms(GLProgram& program)
{
    program.setUniform(program.getUniformLocation("blurSize"), m_blurStep.x, m_blurStep.y);
    program.setUniform(program.getUniformLocation("substract"), m_subtract[0], m_subtract[1], m_subtract[2],
                       m_subtract[3]);
}
