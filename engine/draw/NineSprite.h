#pragma once

#include "engine/base/Ref.h"
#include "engine/draw/Quad.h"
#include "engine/node/Colored.h"

class Sprite;
class SpriteFrame;
class Texture;

/** How much of a picture each edge takes. */
struct NineInsets
{
    float left = 0;
    float top = 0;
    float right = 0;
    float bottom = 0;
    constexpr bool operator==(const NineInsets&) const = default;
};

/**
 * A picture in nine parts: corners keep their size, edges stretch along, the centre fills. The insets tell
 * how much of the picture each edge takes; all 0 means thirds.
 */
class NineSprite : public Colored<Node>, public BlendProtocol
{
public:
    static NineSprite* create();
    /** Null, with a log line, when there is no such file, frame or name. */
    static NineSprite* create(const std::string& file, const NineInsets& insets = {});
    static NineSprite* createWithSpriteFrame(SpriteFrame* frame, const NineInsets& insets = {});
    static NineSprite* createWithSpriteFrameName(const std::string& name, const NineInsets& insets = {});
    /** With the picture that the sprite shows. */
    static NineSprite* createWithSprite(Sprite* sprite, const NineInsets& insets = {});
    NineSprite();
    ~NineSprite() override;

    bool init() override;
    virtual bool initWithSpriteFrame(SpriteFrame* frame, const NineInsets& insets = {});

    /** Another picture; resets the preferred size to its own. The insets stay. */
    virtual void setSpriteFrame(SpriteFrame* frame);
    virtual SpriteFrame* getSpriteFrame() const { return m_frame; }
    virtual Size getOriginalSize() const;

    /** Either of the two sizes sets both. */
    void setContentSize(const Size& size) override;
    virtual void setPreferredSize(const Size& size) { setContentSize(size); }
    virtual Size getPreferredSize() const { return getContentSize(); }

    virtual void setInsets(const NineInsets& insets);
    virtual const NineInsets& getInsets() const { return m_insets; }
    virtual void setInsetLeft(float inset);
    virtual void setInsetTop(float inset);
    virtual void setInsetRight(float inset);
    virtual void setInsetBottom(float inset);
    virtual float getInsetLeft() const { return m_insets.left; }
    virtual float getInsetTop() const { return m_insets.top; }
    virtual float getInsetRight() const { return m_insets.right; }
    virtual float getInsetBottom() const { return m_insets.bottom; }

    void setBlendFunc(BlendFunc blend) override;
    BlendFunc getBlendFunc() const override { return m_blend; }
    void draw() override;

private:
    Ref<SpriteFrame> m_frame;
    NineInsets m_insets;
    BlendFunc m_blend;
};
