/*
 * Lets nodes be drawn into a texture by way of a framebuffer that is made when first needed and a
 * GL context exists. begin() and end() enclose the drawing: they push a target and an identity
 * transform on the renderer and take both off again, so calls must come in pairs. Colours are kept
 * multiplied by their alpha in the texture, and newImage() divides them again for files. On the
 * screen the held sprite shows the texture.
 */
#include "engine/draw/RenderTexture.h"

#include "engine/base/Log.h"
#include "engine/base/Ref.h"
#include "engine/draw/Image.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/files/CCFileUtils.h"

#include <GLES2/gl2ext.h>

#include <vector>

RenderTexture* RenderTexture::create(int width, int height)
{
    return createWith<RenderTexture>(&RenderTexture::initWithSize, width, height);
}

RenderTexture::RenderTexture()
    : m_framebuffer([](GLuint name) { glDeleteFramebuffers(1, &name); }),
      m_stencil([](GLuint name) { glDeleteRenderbuffers(1, &name); })
{
}

bool RenderTexture::initWithSize(int width, int height)
{
    const auto texture = makeRef<Texture>();
    const Size size(static_cast<float>(width), static_cast<float>(height));
    const bool made = texture->initWithData(nullptr, true, width, height, size);
    // Colours land on the empty picture multiplied by their alpha.
    texture->setPremultipliedAlpha(true);
    if (made)
    {
        m_width = width;
        m_height = height;
        m_sprite = Sprite::createWithTexture(texture);
        hold(m_sprite);
    }
    return made;
}

Texture* RenderTexture::getTexture() const
{
    return m_sprite->getTexture();
}

bool RenderTexture::makeTarget() const
{
    if (!GLContext::exists())
        return false;
    if (m_framebuffer.get())
        return true;
    const GLuint texture = getTexture()->getName();
    GLint before = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
    GLuint name = 0;
    glGenFramebuffers(1, &name);
    m_framebuffer.set(name);
    glBindFramebuffer(GL_FRAMEBUFFER, name);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    glGenRenderbuffers(1, &name);
    m_stencil.set(name);
    glBindRenderbuffer(GL_RENDERBUFFER, name);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8_OES, m_width, m_height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_STENCIL_ATTACHMENT, GL_RENDERBUFFER, name);
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
    {
        // Without a stencil nothing is clipped inside, but all is drawn.
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_STENCIL_ATTACHMENT, GL_RENDERBUFFER, 0);
        m_stencil.reset();
    }
    const bool complete = glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE;
    if (complete)
    {
        // A scissor left over from the screen would keep the clear from reaching the whole
        // picture.
        glDisable(GL_SCISSOR_TEST);
        glClearColor(0, 0, 0, 0);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    else
        LOG_ERROR("no picture of %d x %d can be drawn on", m_width, m_height);
    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(before));
    return complete;
}

void RenderTexture::begin()
{
    Renderer* renderer = Renderer::shared();
    // Quads that still wait belong to the former target and its scissor, which makeTarget() may
    // switch off, so they have to be drawn before it runs.
    renderer->flush();
    makeTarget();
    renderer->pushTarget(m_framebuffer.get(), Rect({}, getTexture()->getContentSize()), m_width, m_height,
                         true);
    renderer->pushTransform(Affine());
}

void RenderTexture::beginWithClear(float r, float g, float b, float a)
{
    begin();
    if (!m_framebuffer.get())
        return;
    // The texture holds multiplied colours, so the clear colour must be one too: (1, 0.5, 0) with
    // alpha 0.5 is stored as (0.5, 0.25, 0, 0.5).
    glClearColor(r * a, g * a, b * a, a);
    glClear(GL_COLOR_BUFFER_BIT);
}

void RenderTexture::end()
{
    // popTarget() flushes while the framebuffer is still bound; before that, quads may still wait
    // in the renderer.
    Renderer::shared()->popTransform();
    Renderer::shared()->popTarget();
}

void RenderTexture::clear(float r, float g, float b, float a)
{
    beginWithClear(r, g, b, a);
    end();
}

void RenderTexture::drawNode(Node* node)
{
    begin();
    if (node)
        node->visit();
    end();
}

Image* RenderTexture::newImage() const
{
    Renderer* renderer = Renderer::shared();
    // Between begin() and end() the latest quads may still wait, and would be missing from the
    // pixels.
    renderer->flush();
    if (!makeTarget())
        return nullptr;
    std::vector<unsigned char> pixels(static_cast<size_t>(m_width) * static_cast<size_t>(m_height) * 4);
    GLint before = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
    glBindFramebuffer(GL_FRAMEBUFFER, m_framebuffer.get());
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    // The GL hands out the lowest row first. begin() asks for a target drawn from the top, so that
    // row is the picture's top one and no flip is needed.
    glReadPixels(0, 0, m_width, m_height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(before));
    for (size_t i = 0; i < pixels.size(); i += 4)
    {
        const unsigned alpha = pixels[i + 3];
        // Undoes the multiplication, rounding to the nearest: 64 at alpha 128 becomes (64 * 255 +
        // 64) / 128 = 128. Alpha 255 needs no change, and alpha 0 would divide by zero.
        for (size_t channel = i; alpha && alpha < 255 && channel < i + 3; ++channel)
            pixels[channel] =
                static_cast<unsigned char>(std::min(255u, (pixels[channel] * 255u + alpha / 2) / alpha));
    }
    auto* image = new Image();
    image->initWithPixels(pixels.data(), m_width, m_height, true);
    image->autorelease();
    return image;
}

bool RenderTexture::saveToFile(const std::string& name) const
{
    Image* image = newImage();
    const bool absolute = !name.empty() && name[0] == '/';
    return image && image->saveToFile(absolute ? name : CCFileUtils::shared()->getWritablePath() + name);
}

void RenderTexture::draw()
{
    // The sprite is no child, so nothing but this call shows it.
    m_sprite->visit();
}
