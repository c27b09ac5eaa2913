#pragma once

#include "engine/base/Ref.h"
#include "engine/draw/Quad.h"
#include "engine/node/Colored.h"

class SpriteFrame;
class Texture;

/** A picture. Can be given another one in place, keeping its position and taking the new size. */
class Sprite : public Colored<Node>, public BlendProtocol
{
public:
    /** An empty one: it draws only its children. */
    static Sprite* create();
    static Sprite* create(const std::string& file);
    static Sprite* create(const std::string& file, const Rect& rect);
    static Sprite* createWithTexture(Texture* texture);
    static Sprite* createWithTexture(Texture* texture, const Rect& rect, bool rotated = false);
    /** A null frame makes a valid empty sprite. */
    static Sprite* createWithSpriteFrame(SpriteFrame* frame);
    /** Null, with a log line, for an unknown name. */
    static Sprite* createWithSpriteFrameName(const std::string& name);
    Sprite();
    ~Sprite() override;

    bool init() override;
    virtual bool initWithTexture(Texture* texture);
    virtual bool initWithTexture(Texture* texture, const Rect& rect, bool rotated = false);
    virtual bool initWithSpriteFrame(SpriteFrame* frame);
    virtual bool initWithFile(const std::string& file);
    virtual bool initWithFile(const std::string& file, const Rect& rect);

    virtual void setTexture(Texture* texture);
    virtual Texture* getTexture() const { return m_texture; }
    /** May be empty, and may exceed the texture. */
    virtual void setTextureRect(const Rect& rect);
    virtual void setTextureRect(const Rect& rect, bool rotated, const Size& untrimmedSize);
    virtual const Rect& getTextureRect() const { return m_rect; }
    virtual void setDisplayFrame(SpriteFrame* frame);
    virtual SpriteFrame* displayFrame() const; // autoreleased
    bool isFrameDisplayed(SpriteFrame* frame) const;

    virtual void setFlipX(bool flip);
    virtual void setFlipY(bool flip);
    virtual bool isFlipX() const { return m_flipX; }
    virtual bool isFlipY() const { return m_flipY; }
    void setBlendFunc(BlendFunc blend) override;
    BlendFunc getBlendFunc() const override { return m_blend; }
    /** Brightens the picture, as a touched building is. */
    virtual void setHighlighted(bool highlighted) { setHighlight(highlighted ? 1.f : 0.f); }
    virtual bool isHighlighted() const { return m_highlight > 0; }
    /** By how much: 0 none, 1 all. */
    virtual void setHighlight(float share);
    virtual float getHighlight() const { return m_highlight; }

    /** In the sprite's own space. */
    const Quad& getQuad() const { return m_quad; }
    void draw() override;

protected:
    void updateColor() override;
    /** For subclasses that change it, or draw it by themselves. */
    Quad& quad()
    {
        markChanged();
        return m_quad;
    }
    /** Lays out the quad for the rectangle, the flips and the trimmed borders. */
    virtual void updateQuad();

private:
    bool takeBatchTexture();

    Ref<Texture> m_texture;
    Rect m_rect;
    Point m_offset; // centre of the trimmed picture from the centre of the whole
    Quad m_quad;
    BlendFunc m_blend;
    bool m_rectRotated = false;
    bool m_flipX = false;
    bool m_flipY = false;
    float m_highlight = 0;
};
