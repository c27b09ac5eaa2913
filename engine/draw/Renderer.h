#pragma once

#include "engine/base/Geometry.h"
#include "engine/draw/Quad.h"

#include <cstdint>
#include <memory>

class GLProgram;
class Node;
class Texture;

/**
 * Collects what nodes draw, in order, and merges neighbours with equal texture, blend function and program into one
 * draw call, whoever their parents are. Vertices are transformed here, so merging costs the GL nothing.
 * Who calls the GL itself says `flush()` first, as `GLProgram::use` does.
 */
class Renderer
{
public:
    static Renderer* shared();

    struct Material
    {
        Texture* texture = nullptr; // null: colours only
        GLProgram* program = nullptr; // null: the standard one for the texture
        BlendFunc blend;
        bool operator==(const Material&) const = default;
    };

    /** Quads in the space of the node being drawn; those off screen cost nothing. */
    void addQuads(const Material& material, const Quad* quads, int count);
    void addQuads(const Material& material, const Quad* quads, int count, const Affine& transform);
    /** Quads already in drawing space. */
    void addWorldQuads(const Material& material, const Quad* quads, int count);
    void addTriangles(const Material& material, const Vertex* vertices, int vertexCount, const uint16_t* indices,
                      int indexCount, const Affine& transform);

    /** Hands everything collected to the GL. */
    void flush();

    /** From the space of the node being drawn to the drawing target. */
    const Affine& getTransform() const;
    /** Draws under another transform: a render texture, a node drawn on its own. */
    void pushTransform(const Affine& transform);
    void popTransform();
    /** The area drawn on, in design units: what lies outside is culled. */
    const Rect& getDrawingArea() const;
    void beginFrame(const Rect& area);
    void endFrame();
    void pushTarget(const Rect& area, bool upsideDown);
    void popTarget();

    unsigned getDrawCalls() const;
    void countDrawCall();
    unsigned getVertexCount() const;
    /** A new context, or somebody else's GL calls: forget what was set. */
    void invalidateState();

    void useProgram(unsigned program);
    void bindTexture(unsigned unit, unsigned name);
    void setBlendFunc(BlendFunc blend);

private:
    friend class Node;
    Renderer();
    ~Renderer();
    struct State;
    std::unique_ptr<State> m_state;
};
