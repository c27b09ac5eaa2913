#pragma once

#include "engine/base/Ref.h"
#include "engine/draw/Quad.h"
#include "engine/node/Colored.h"

#include <string>
#include <vector>

class Texture;

/** A band that follows the node as it is moved and fades out where it lies. */
class RibbonTrail : public Colored<Node>, public BlendProtocol
{
public:
    /** Seconds until a piece is gone; the way between two joints at least; the band's width. */
    static RibbonTrail* create(float fade, float minSegment, float width, const Color3B& color,
                               const std::string& file);
    static RibbonTrail* create(float fade, float minSegment, float width, const Color3B& color,
                               Texture* texture);
    ~RibbonTrail() override;
    virtual bool initWithFade(float fade, float minSegment, float width, const Color3B& color,
                              Texture* texture);

    /** Feeds the band; the node itself stays at the parent's origin. */
    void setPosition(const Point& position) override;
    using Node::setPosition;
    const Point& getPosition() const override { return m_head; }
    /** Drops what is there. */
    virtual void reset();

    virtual void setTexture(Texture* texture);
    virtual Texture* getTexture() const { return m_texture; }
    void setBlendFunc(BlendFunc blend) override { m_blend = blend; }
    BlendFunc getBlendFunc() const override { return m_blend; }

    void update(float seconds) override;
    void draw() override;

private:
    struct Joint
    {
        Point place;
        float life; // 1 when new, gone at 0
    };

    std::vector<Joint> m_joints; // oldest first
    Point m_head;
    Ref<Texture> m_texture;
    float m_fade = 1;
    float m_minSegment = 0;
    float m_width = 1;
    bool m_started = false;
    BlendFunc m_blend;
};
