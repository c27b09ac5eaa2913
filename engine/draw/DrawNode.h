#pragma once

#include "engine/draw/Quad.h"
#include "engine/node/Node.h"
#include "engine/node/Protocols.h"

/** Coloured shapes, in the node's own space. */
class DrawNode : public Node, public BlendProtocol
{
public:
    static DrawNode* create();

    virtual void drawDot(const Point& centre, float radius, const Color4F& color);
    /** With round ends. */
    virtual void drawSegment(const Point& from, const Point& to, float radius, const Color4F& color);
    /** Any simple outline, hollows included; the border lies half outside. */
    virtual void drawPolygon(const Point* corners, int count, const Color4F& fill, float borderWidth = 0,
                             const Color4F& border = {});
    virtual void clear();

    void setBlendFunc(BlendFunc blend) override;
    BlendFunc getBlendFunc() const override { return m_blend; }
    void draw() override;

private:
    void addQuad(const Point& a, const Point& b, const Point& c, const Point& d, const Color4F& color);
    /** Outlines without hollows. */
    void addFan(const std::vector<Point>& corners, const Color4F& color);

    std::vector<Quad> m_quads;
    BlendFunc m_blend;
};
