#pragma once

#include "engine/draw/GLContext.h"
#include "engine/node/Holder.h"

#include <string>

class Image;
class Sprite;
class Texture;

/**
 * A picture that nodes are drawn into at once, wherever they stand: with their own position, but none of
 * their ancestors'. Its sprite shows it, centred on this node, and is no child: removing all children leaves
 * it.
 */
class RenderTexture : public Holder
{
public:
    /** Design units, one pixel each. */
    static RenderTexture* create(int width, int height);
    RenderTexture();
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

    void draw() override;

private:
    bool makeTarget() const;

    Sprite* m_sprite = nullptr; // held
    int m_width = 0;
    int m_height = 0;
    mutable GLName m_framebuffer;
    mutable GLName m_stencil;
};
