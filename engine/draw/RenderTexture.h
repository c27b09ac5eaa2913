#pragma once

#include "engine/node/Node.h"

#include <string>

class Image;
class Sprite;
class Texture;

/**
 * A picture that nodes are drawn into at once, wherever they stand: with their own position, but none of
 * their ancestors'. Its sprite shows it, centred on this node, and is no child: removing all children leaves
 * it.
 */
class RenderTexture : public Node
{
public:
    /** Design units, one pixel each. */
    static RenderTexture* create(int width, int height);
    RenderTexture() = default;
    ~RenderTexture() override;
    virtual bool initWithSize(int width, int height);

    virtual void begin();
    virtual void beginWithClear(float r, float g, float b, float a);
    virtual void end();
    virtual void clear(float r, float g, float b, float a);
    /** Draws one node into it. */
    virtual void drawNode(Node* node);

    /** Takes blend function, opacity, colour and flips. */
    virtual Sprite* getSprite() const { return m_sprite; }
    Texture* getTexture() const;
    /** What was drawn, the right way up; autoreleased. Null without a GL context. */
    virtual Image* newImage() const;
    /** As PNG, below the writable path unless the name is absolute. */
    virtual bool saveToFile(const std::string& name) const;

    void visit() override;

private:
    bool makeTarget();

    Sprite* m_sprite = nullptr;
    int m_width = 0;
    int m_height = 0;
    unsigned m_framebuffer = 0;
    unsigned m_stencil = 0;
    unsigned m_madeFor = 0; // the GL texture that the target draws on
    int m_oldFramebuffer = 0;
};
