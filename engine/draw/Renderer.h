#pragma once

#include "engine/base/Geometry.h"
#include "engine/draw/Quad.h"
#include "engine/node/Node.h"

#include <cstdint>

class GLProgram;
class Texture;

/**
 * Collects what nodes draw, in order, and merges neighbours with equal texture, blend function and program
 * into one draw call, whoever their parents are. Vertices are transformed here, so merging costs the GL
 * nothing.
 *
 * Who calls the GL itself says `GLProgram::use` first, or `flush`: both draw what was collected and leave no
 * buffer bound, so that vertices may come from memory. What is set by hand afterwards (textures, blending,
 * attributes) needs no putting back.
 */
class Renderer
{
public:
    static Renderer* shared();

    struct Material
    {
        Texture* texture = nullptr;   // null: colours only
        GLProgram* program = nullptr; // null: that of the batch, else the standard one for the texture
        BlendFunc blend = {};
        bool operator==(const Material&) const = default;
    };

    /** Quads in the space of the node being drawn; those off screen cost nothing. */
    void addQuads(const Material& material, const Quad* quads, int count);
    /** Quads under another transform to the drawing target than that of the node being drawn. */
    void addQuads(const Material& material, const Quad* quads, int count, const Affine& transform);
    /** Quads already in drawing space. */
    void addWorldQuads(const Material& material, const Quad* quads, int count);
    void addTriangles(const Material& material, const Vertex* vertices, int vertexCount,
                      const uint16_t* indices, int indexCount, const Affine& transform);

    /**
     * For nodes that mostly look as in the frame before: `repeat` draws again what `addKeptQuads` was given
     * last, and is false when that is gone, or outdated by `Node::markChanged` or a move.
     *
     *     if (!renderer->repeat(this))
     *         renderer->addKeptQuads(this, material, quads, count);
     */
    bool repeat(const Node* node);
    void addKeptQuads(Node* node, const Material& material, const Quad* quads, int count);

    /** Hands everything collected to the GL. */
    void flush();

    /** From the space of the node being drawn to the drawing target. */
    const Affine& getTransform() const { return *DrawSpace::current.transform; }
    /** What is visited next is drawn under this transform alone, until it is popped. */
    void pushTransform(const Affine& transform);
    void popTransform();

    /** The program for what has none of its own; null for the standard ones. Gives back the one before. */
    GLProgram* setInheritedProgram(GLProgram* program);

    /** Draws only inside this rectangle, in design units of the target, whatever was set before. */
    void setScissor(const Rect& rect);
    void clearScissor();
    /** Null without one. */
    const Rect* getScissor() const;

    /** The area drawn on, in design units: what lies outside is culled. */
    const Rect& getDrawingArea() const;
    void beginFrame(const Rect& area);
    void endFrame();
    /** Forgets what this frame has drawn so far. */
    void restartFrame();
    /** Not on a picture in memory. */
    bool isOnScreen() const;
    /**
     * Between these two: whether what is drawn hides all that lay below it on the screen.
     */
    void beginCover();
    bool endCover();
    /** Draws on a framebuffer of that many pixels. `fromTop` stores the top row first, as files do. */
    void pushTarget(unsigned framebuffer, const Rect& area, int width, int height, bool fromTop);
    void popTarget();

    /** Whether the last frame lacked no picture that is still on its way. */
    bool hadAllPictures() const;
    /** Since the frame began. */
    unsigned getDrawCalls() const;
    void countDrawCall();
    unsigned getVertexCount() const;

    /** After a new context: everything stored in the old one is made again when next drawn. */
    void invalidateState();
    /** Whether the calling thread can draw at all. */
    static bool hasContext();

    void useProgram(unsigned program);
    void bindTexture(unsigned unit, unsigned name);
    void setBlendFunc(BlendFunc blend);
    /** The projection and the transform of the node being drawn, in the order of the GL. */
    void getMatrix(float (&matrix)[16]) const;

private:
    struct State;
    /** What stands in four vertices of the buffer. */
    struct Slot
    {
        uint64_t mark;
        uint32_t count; // of slots that belong together
        uint32_t material;
    };
    Renderer();
    ~Renderer() = delete;
    static Renderer* make();
    void beginRun(uint32_t material);

    static inline Renderer* s_shared = nullptr;

    // What drawing again touches.
    Slot* m_slots = nullptr;
    uint32_t m_next = 0;
    uint32_t m_material = 0; // of the last run; 0 when there is none
    uint64_t m_culled = 0;   // the mark of nodes that lie outside the area drawn on
    State* m_state;
};

inline Renderer* Renderer::shared()
{
    return s_shared ? s_shared : make();
}

inline bool Renderer::repeat(const Node* node)
{
    const uint64_t mark = node->m_drawn;
    if (DrawSpace::current.transform != &node->m_world)
        return false;
    if (mark == m_culled)
        return true;
    const Slot& slot = m_slots[m_next];
    if (mark != slot.mark)
        return false;
    if (slot.material != m_material)
        beginRun(slot.material);
    m_next += slot.count;
    return true;
}

/** Nodes drawn during its life show only inside a rectangle of the target, and inside those that hold
 * already. */
class Clipping
{
public:
    explicit Clipping(const Rect& rect);
    ~Clipping();
    Clipping(const Clipping&) = delete;
    Clipping& operator=(const Clipping&) = delete;

    /** Nothing would show. */
    bool isEmpty() const { return m_rect.size.width <= 0 || m_rect.size.height <= 0; }

private:
    Rect m_rect;
    Rect m_outer;
    bool m_hadOuter;
};
