/*
 * Collects quads and meshes as vertices already in target coordinates, in slots of four, and draws
 * them in as few calls as their order allows. The add methods fill slots from m_next on and open a
 * run when the material changes; flush() turns the runs since the last flush into pieces, uploads
 * the slots and draws them. Whatever changes the target or the scissor has to flush first, as
 * waiting quads carry neither. Between beginCover() and endCover() the flushed quads are also
 * surveyed for whether they hide the rest of the screen.
 */
#include "engine/draw/Renderer.h"

#include "engine/base/Log.h"
#include "engine/base/Ref.h"
#include "engine/draw/GLContext.h"
#include "engine/draw/GLProgram.h"
#include "engine/draw/ShaderCache.h"
#include "engine/draw/Texture.h"

#include <EGL/egl.h>

#include <algorithm>
#include <cstddef>
#include <cstring>
#include <vector>

// 16-bit indices reach this many slots of 4 vertices.
static constexpr uint32_t slotsPerBase = 65536 / 4;
// Stands in slots where no node's kept quads begin. A slot that is overwritten must get it or a
// new mark, else a node could take foreign vertices for its own.
static constexpr uint64_t noMark = ~uint64_t(0);

static void deleteBuffer(GLuint name)
{
    glDeleteBuffers(1, &name);
}

/**
 * Vertices stay where they are from frame to frame: a node that drew the same quads at the same place in the
 * order finds them under its mark and writes nothing, and a flush without a written slot uploads nothing.
 */
struct Renderer::State
{
    // Slots from `first` up to the next run's first, or to the end of the flush, all with one
    // material.
    struct Run
    {
        uint32_t first;
        uint32_t material;
        // Set as soon as one mesh is in the run; plain quads may lie between the meshes.
        bool meshes;
        // Who drew may be gone before the flush.
        Ref<Texture> texture;
        Ref<GLProgram> program;
    };
    // Takes whole slots, the last perhaps partly used: 5 vertices take 2. Its indices lie in
    // meshIndices and count from its own first vertex.
    struct Mesh
    {
        uint32_t first;
        uint32_t slots;
        uint32_t firstIndex;
        uint32_t indexCount;
    };
    /** One draw call. Vertices count from the base slot. */
    struct Piece
    {
        uint32_t material;
        uint32_t base;
        // Counted in indices, not bytes, within indexBuffer for meshes and quadIndices for the
        // rest.
        uint32_t firstIndex;
        uint32_t indexCount;
        bool meshes;
    };
    // Remembers which slots it was given and in which frame it was last used, so that upload() can
    // tell whether its contents still hold.
    struct Buffer
    {
        GLName name{deleteBuffer};
        uint32_t first = 0;
        uint32_t end = 0;
        unsigned frame = 0;
    };
    // Framebuffer and viewport are noted when another target is pushed on top, for popTarget() to
    // bind them again.
    struct Target
    {
        Rect area;
        GLint framebuffer = 0;
        GLint viewport[4] = {0, 0, 1, 1};
        bool fromTop = false;
        bool scissored = false;
        Rect scissor;
    };

    Vertex* vertices = nullptr;
    uint32_t capacity = 0;
    uint32_t flushed = 0; // slots before this one are drawn
    bool written = false; // since the last flush
    std::vector<Run> runs;
    std::vector<Mesh> meshes;
    std::vector<uint16_t> meshIndices;
    std::vector<Piece> pieces;
    std::vector<uint16_t> indices;

    // Entry 0 is a filler, so that 0 in m_material can mean that no run is open.
    std::vector<Material> materials{{}}; // by number from 1
    // As the caller gave it, before number() puts in or takes out a program; lastNumber is 0 when
    // the pair must not be used.
    Material lastMaterial;
    uint32_t lastNumber = 0;
    GLProgram* inherited = nullptr;
    GLProgram* colorProgram = nullptr;
    GLProgram* textureProgram = nullptr;
    GLProgram* etcProgram = nullptr;
    GLProgram* grayProgram = nullptr;
    GLProgram* etcGrayProgram = nullptr;

    std::vector<std::pair<Rect, uint64_t>> culledMarks;
    Rect visible;
    Target target;
    std::vector<Target> outerTargets;
    // Owns the transforms; each is paired with the space that was current before it.
    std::vector<std::pair<Affine*, DrawSpace>> outerSpaces;

    bool watchesCover = false;
    std::vector<Rect> uncovered; // of the area, since `beginCover`
    uint32_t surveyed = 0;       // slots before this one have been looked at
    Texture* corners = nullptr;  // of the screen, without what covers all else
    unsigned cornersContext = 0; // 0 while there are none
    bool wantsCorners = false;   // of the next frame that draws something below

    std::vector<Buffer*> buffers; // one for each flush of a frame
    size_t flushes = 0;
    GLName quadIndices{deleteBuffer};
    EGLContext madeIn = EGL_NO_CONTEXT; // of quadIndices
    GLName indexBuffer{deleteBuffer};
    unsigned frame = 1;
    bool inFrame = false;
    unsigned drawCalls = 0;
    size_t newBytes = 0; // of pictures that the GL has got in this frame
    bool lacksPictures = false;
    unsigned vertexCount = 0;

    void reserve(Renderer& renderer, uint32_t count);
    uint32_t number(const Material& material);
    uint32_t find(const Material& material);
    void show(Renderer& renderer, const Rect& rect);
    void aim(Renderer& renderer);
    void restart(Renderer& renderer);
    void survey(uint32_t end);
    void keepCorners();
    void drawCorners(Renderer& renderer) const;
    Rect coveredBy(const Vertex* corners, const Material& material) const;
    void plan(uint32_t end);
    void planMeshes(const Run& run, uint32_t end, size_t& mesh);
    void upload(uint32_t end);
    void draw();
    bool bind(Texture& texture);
    GLProgram* programFor(const Material& material) const;
    void projection(float (&matrix)[16], const Affine& transform) const;
};

Renderer* Renderer::make()
{
    return s_shared = new Renderer;
}

Renderer::Renderer() : m_state(new State)
{
    m_state->reserve(*this, 256);
    m_state->show(*this, {});
    ShaderCache* cache = ShaderCache::shared();
    m_state->colorProgram = cache->programForKey(ShaderCache::positionColor);
    m_state->textureProgram = cache->programForKey(ShaderCache::positionTextureColor);
    m_state->etcProgram = cache->programForKey(ShaderCache::positionTextureColorETC);
    m_state->grayProgram = cache->programForKey(ShaderCache::positionTextureGray);
    m_state->etcGrayProgram = cache->programForKey(ShaderCache::positionETC1Gray);
}

void Renderer::State::reserve(Renderer& renderer, uint32_t count)
{
    // Growing moves both arrays, so pointers into them must be taken after this call. With 256
    // slots, 250 used and 10 more wanted, 260 is too many and the capacity becomes 512. Old
    // vertices and marks are copied, so kept quads survive.
    if (renderer.m_next + count <= capacity)
        return;
    const uint32_t larger = std::max(capacity * 2, renderer.m_next + count);
    auto* moreVertices = new Vertex[size_t(larger) * 4];
    // One more than there is room for, so that looking at the next slot is always legal.
    auto* moreSlots = new Slot[larger + 1];
    std::copy_n(vertices, size_t(capacity) * 4, moreVertices);
    std::copy_n(renderer.m_slots, capacity, moreSlots);
    std::fill(moreSlots + capacity, moreSlots + larger + 1, Slot{noMark, 0, 0});
    delete[] vertices;
    delete[] renderer.m_slots;
    vertices = moreVertices;
    renderer.m_slots = moreSlots;
    capacity = larger;
}

// Materials

uint32_t Renderer::State::number(const Material& material)
{
    if (lastNumber && material == lastMaterial)
        return lastNumber;
    lastMaterial = material;
    Material full = material;
    // Inherited programs are for pictures; plain colours without a program of their own stay with
    // the standard one.
    if (!full.program && full.texture)
        full.program = inherited;
    // The standard program set by hand is no reason to draw apart. A sprite keeps its program when it gets
    // another picture, whose alpha may lie elsewhere.
    if (full.program == textureProgram || full.program == etcProgram)
        full.program = nullptr;
    else if (full.program == grayProgram || full.program == etcGrayProgram)
        full.program = full.texture && full.texture->getAlphaTexture() ? etcGrayProgram : grayProgram;
    return lastNumber = find(full);
}

uint32_t Renderer::State::find(const Material& material)
{
    // Searches from the newest, where a repeat is likeliest, and stops short of the filler.
    // Distance to the end gives the index: with 3 entries the newest is 3 - 0 - 1 = 2.
    const auto found = std::find(materials.rbegin(), materials.rend() - 1, material);
    if (found != materials.rend() - 1)
        return static_cast<uint32_t>(materials.rend() - found - 1);
    materials.push_back(material);
    return static_cast<uint32_t>(materials.size() - 1);
}

// The run starts at the current m_next, so callers open it before they move m_next on.
void Renderer::beginRun(uint32_t material)
{
    m_material = material;
    const Material& used = m_state->materials[material];
    m_state->runs.push_back({m_next, material, false, used.texture, used.program});
}

GLProgram* Renderer::setInheritedProgram(GLProgram* program)
{
    // The cached number may have been found with the former program. That one is returned for the
    // caller to put back.
    m_state->lastNumber = 0;
    return std::exchange(m_state->inherited, program);
}

// Collecting

/** Writes the quad where it appears; false when that is nowhere in the rectangle. */
static inline bool place(Vertex* to, const Vertex* from, const Affine& m, const Rect& visible)
{
    float x[4], y[4];
    for (int i = 0; i < 4; ++i)
    {
        x[i] = m.a * from[i].x + m.c * from[i].y + m.tx;
        y[i] = m.b * from[i].x + m.d * from[i].y + m.ty;
    }
    for (int i = 0; i < 4; ++i)
    {
        to[i] = from[i];
        to[i].x = x[i];
        to[i].y = y[i];
    }
    const auto least = [](const float(&v)[4])
    { return std::min(std::min(v[0], v[1]), std::min(v[2], v[3])); };
    const auto most = [](const float(&v)[4]) { return std::max(std::max(v[0], v[1]), std::max(v[2], v[3])); };
    // Compares the bounding box, and touching counts as inside, so a turned quad may pass though
    // it isn't seen. The vertices are written either way; the caller decides whether the slot is
    // kept.
    return least(x) <= visible.maxX() && most(x) >= visible.minX() && least(y) <= visible.maxY() &&
           most(y) >= visible.minY();
}

void Renderer::addKeptQuads(Node* node, const Material& material, const Quad* quads, int count)
{
    State& state = *m_state;
    const DrawSpace space = DrawSpace::current;
    if (count <= 0)
        return;
    state.reserve(*this, static_cast<uint32_t>(count));
    Vertex* to = state.vertices + size_t(m_next) * 4;
    // One visible quad keeps them all: the block has to stay whole to be found again under one
    // mark.
    bool shown = false;
    for (int i = 0; i < count; ++i, to += 4)
        shown |= place(to, &quads[i].topLeft, *space.transform, state.visible);
    // Under pushTransform() the current transform is not the node's own, and a mark would say
    // nothing about where the node stands next time. Then 0 is remembered.
    const bool keeps = space.transform == &node->m_world;
    if (!shown)
    {
        // place() has already overwritten these slots, so marks of earlier quads there no longer
        // hold.
        for (int i = 0; i < count; ++i)
            m_slots[m_next + i].mark = noMark;
        // The mark of the visible rectangle stands for being outside it, and stays usable while
        // the same rectangle is in force.
        node->m_drawn = keeps ? m_culled : 0;
        return;
    }
    const uint32_t number = state.number(material);
    if (number != m_material)
        beginRun(number);
    state.written = true;
    const uint64_t mark = DrawSpace::nextSerial();
    // The first slot tells how many slots belong to the mark and with which material they were
    // drawn.
    m_slots[m_next] = {mark, static_cast<uint32_t>(count), number};
    for (int i = 1; i < count; ++i)
        m_slots[m_next + i].mark = noMark;
    node->m_drawn = keeps ? mark : 0;
    m_next += static_cast<uint32_t>(count);
}

void Renderer::addQuads(const Material& material, const Quad* quads, int count)
{
    addQuads(material, quads, count, getTransform());
}

void Renderer::addWorldQuads(const Material& material, const Quad* quads, int count)
{
    addQuads(material, quads, count, Affine());
}

void Renderer::addQuads(const Material& material, const Quad* quads, int count, const Affine& transform)
{
    State& state = *m_state;
    if (count <= 0)
        return;
    state.reserve(*this, static_cast<uint32_t>(count));
    const uint32_t number = state.number(material);
    uint32_t next = m_next;
    for (int i = 0; i < count; ++i)
    {
        m_slots[next].mark = noMark;
        // A quad out of sight doesn't advance `next`, so the following one overwrites it. Of three
        // with the middle one hidden, the first and third end up in neighbouring slots and m_next
        // grows by 2.
        next += place(state.vertices + size_t(next) * 4, &quads[i].topLeft, transform, state.visible);
    }
    // Past m_next nothing is drawn, and the slots tried have lost their marks, so whoever comes
    // next writes them anew.
    if (next == m_next)
        return;
    state.written = true;
    if (number != m_material)
        beginRun(number);
    m_next = next;
}

void Renderer::addTriangles(const Material& material, const Vertex* vertices, int vertexCount,
                            const uint16_t* indices, int indexCount, const Affine& transform)
{
    State& state = *m_state;
    if (vertexCount <= 0 || indexCount <= 0)
        return;
    // Rounded up to whole slots: 5 vertices give (5 + 3) / 4 = 2. The unused rest of the last slot
    // is never indexed.
    const uint32_t slots = static_cast<uint32_t>(vertexCount + 3) / 4;
    if (slots > slotsPerBase)
    {
        LOG_ERROR("a mesh of %d vertices is more than indices reach", vertexCount);
        return;
    }
    state.reserve(*this, slots);
    Vertex* to = state.vertices + size_t(m_next) * 4;
    Point low = transform.apply({vertices[0].x, vertices[0].y});
    Point high = low;
    for (int i = 0; i < vertexCount; ++i)
    {
        const Point at = transform.apply({vertices[i].x, vertices[i].y});
        to[i] = vertices[i];
        to[i].x = at.x;
        to[i].y = at.y;
        low = {std::min(low.x, at.x), std::min(low.y, at.y)};
        high = {std::max(high.x, at.x), std::max(high.y, at.y)};
    }
    for (uint32_t i = 0; i < slots; ++i)
        m_slots[m_next + i].mark = noMark;
    // m_next hasn't moved, so the next caller writes over these slots. No run, mesh or index has
    // been added yet.
    if (!state.visible.intersectsRect({low.x, low.y, high.x - low.x, high.y - low.y}))
        return;
    const uint32_t number = state.number(material);
    if (number != m_material)
        beginRun(number);
    state.written = true;
    // A run is open here: numbers start at 1 and flush() leaves 0 in m_material, so the first
    // drawing after a flush has begun one.
    state.runs.back().meshes = true;
    state.meshes.push_back(
        {m_next, slots, static_cast<uint32_t>(state.meshIndices.size()), static_cast<uint32_t>(indexCount)});
    state.meshIndices.insert(state.meshIndices.end(), indices, indices + indexCount);
    m_next += slots;
}

// Drawing

void Renderer::State::plan(uint32_t end)
{
    pieces.clear();
    indices.clear();
    // upload() puts the slot `flushed` at the start of the buffer, so bases begin there. Runs
    // share a base while they fit, which saves setting the attributes again.
    uint32_t base = flushed;
    size_t mesh = 0;
    for (size_t i = 0; i < runs.size(); ++i)
    {
        const Run& run = runs[i];
        const uint32_t runEnd = i + 1 < runs.size() ? runs[i + 1].first : end;
        if (run.meshes)
        {
            planMeshes(run, runEnd, mesh);
            continue;
        }
        for (uint32_t first = run.first; first < runEnd;)
        {
            // A run that fits is drawn at once, from a base of its own if need be.
            if (runEnd - base > slotsPerBase && first > base)
                base = first;
            // A run of 20000 slots from 0 gives a piece of 16384 slots with 98304 indices, then
            // one with base 16384 and 3616 slots.
            const uint32_t last = std::min(runEnd, base + slotsPerBase);
            pieces.push_back({run.material, base, (first - base) * 6, (last - first) * 6, false});
            first = last;
        }
    }
}

// Writes indices for the whole run, quads between the meshes included. `mesh` goes on from run to
// run, which works because meshes are stored in the order of their slots.
void Renderer::State::planMeshes(const Run& run, uint32_t end, size_t& mesh)
{
    static constexpr uint16_t corners[] = {0, 1, 2, 2, 1, 3};
    Piece piece{run.material, run.first, static_cast<uint32_t>(indices.size()), 0, true};
    // Ends the current piece at the indices written so far and starts the next one at the given
    // base slot.
    const auto close = [&](uint32_t base)
    {
        piece.indexCount = static_cast<uint32_t>(indices.size()) - piece.firstIndex;
        if (piece.indexCount)
            pieces.push_back(piece);
        piece.base = base;
        piece.firstIndex = static_cast<uint32_t>(indices.size());
    };
    for (uint32_t slot = run.first; slot < end;)
    {
        const bool isMesh = mesh < meshes.size() && meshes[mesh].first == slot;
        const uint32_t count = isMesh ? meshes[mesh].slots : 1;
        // A mesh is not split. When its last slot is out of reach it opens a new piece;
        // addTriangles() has made sure that it fits into one.
        if (slot + count - piece.base > slotsPerBase)
            close(slot);
        const uint32_t vertex = (slot - piece.base) * 4;
        if (isMesh)
        {
            const uint16_t* from = meshIndices.data() + meshes[mesh].firstIndex;
            // Shifts the mesh's own indices to its place: 10 slots after the base, index 2 becomes
            // 42. The highest possible result is 16384 * 4 - 1 = 65535, just within 16 bits.
            for (uint32_t i = 0; i < meshes[mesh].indexCount; ++i)
                indices.push_back(static_cast<uint16_t>(vertex + from[i]));
            ++mesh;
        }
        else
        {
            for (uint16_t corner : corners)
                indices.push_back(static_cast<uint16_t>(vertex + corner));
        }
        slot += count;
    }
    close(end);
}

void Renderer::State::upload(uint32_t end)
{
    if (flushes == buffers.size())
        buffers.push_back(new Buffer);
    // The first flush of a frame uses the first buffer, the second the next, and so on; the
    // comparison with the last frame relies on this pairing.
    Buffer& buffer = *buffers[flushes++];
    GLuint name = buffer.name.get();
    const bool made = name;
    if (!made)
    {
        glGenBuffers(1, &name);
        buffer.name.set(name);
    }
    glBindBuffer(GL_ARRAY_BUFFER, name);
    // What the last frame's same flush uploaded is still right when nothing was written here since.
    if (!made || written || buffer.frame + 1 != frame || buffer.first != flushed || buffer.end < end)
    {
        // The flushed part alone is sent, so slot n lies at (n - flushed) * 96 bytes. draw()
        // subtracts the same number.
        glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>((end - flushed) * sizeof(Quad)),
                     vertices + size_t(flushed) * 4, GL_STREAM_DRAW);
        buffer.first = flushed;
        buffer.end = end;
    }
    // Noted even without an upload, so that a picture standing still goes on being recognised in
    // the frames that follow.
    buffer.frame = frame;

    // One fixed list serves all plain quads: two triangles for each slot that a base can reach,
    // 98304 indices in all. Pieces pick their part of it.
    if (!quadIndices.get())
    {
        std::vector<uint16_t> all;
        all.reserve(slotsPerBase * 6);
        for (uint32_t vertex = 0; vertex < slotsPerBase * 4; vertex += 4)
        {
            for (uint32_t corner : {0, 1, 2, 2, 1, 3})
                all.push_back(static_cast<uint16_t>(vertex + corner));
        }
        glGenBuffers(1, &name);
        quadIndices.set(name);
        madeIn = eglGetCurrentContext();
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, name);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(all.size() * 2), all.data(),
                     GL_STATIC_DRAW);
    }
    if (indices.empty())
        return;
    if (!indexBuffer.get())
    {
        glGenBuffers(1, &name);
        indexBuffer.set(name);
    }
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer.get());
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * 2), indices.data(),
                 GL_STREAM_DRAW);
}

GLProgram* Renderer::State::programFor(const Material& material) const
{
    // A program that doesn't build gives way to the standard one.
    if (material.program && material.program->getProgram())
        return material.program;
    if (!material.texture)
        return colorProgram;
    // Chosen while drawing, because number() clears the standard programs: a picture with an alpha
    // plane of its own needs the program that reads two textures.
    return material.texture->getAlphaTexture() ? etcProgram : textureProgram;
}

// Applies to the vertex buffer bound at the moment, so upload() must have bound it; the offset
// counts bytes from its start.
static void pointAttributes(size_t offset)
{
    const auto at = [offset](size_t member) { return reinterpret_cast<const void*>(offset + member); };
    glVertexAttribPointer(GLProgram::positionAttribute, 3, GL_FLOAT, GL_FALSE, sizeof(Vertex),
                          at(offsetof(Vertex, x)));
    glVertexAttribPointer(GLProgram::colorAttribute, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex),
                          at(offsetof(Vertex, color)));
    glVertexAttribPointer(GLProgram::texCoordAttribute, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex),
                          at(offsetof(Vertex, u)));
}

/**
 * False while its file is read, and for what has to wait for the next frame: in a new context all pictures go
 * to the GL again, and none of the frames may stand still for them.
 */
bool Renderer::State::bind(Texture& texture)
{
    // Checked before a picture is sent, so a frame may go beyond it: after 3 MiB another 2 MiB
    // still go through, and the next picture that may come late has to wait.
    constexpr size_t enoughForAFrame = 4 << 20;
    const size_t before = texture.getBytesInGL();
    if (!outerTargets.empty())
        texture.await(); // a picture in memory is mostly drawn once
    else if (before == 0 && newBytes >= enoughForAFrame && texture.mayComeLate())
    {
        // The piece is left out of this frame; lacksPictures lets hadAllPictures() report it.
        texture.prepare();
        lacksPictures = true;
        return false;
    }
    // Names first: making a texture binds it.
    Texture* alpha = texture.getAlphaTexture();
    const GLuint name = texture.getName();
    const GLuint alphaName = alpha ? alpha->getName() : 0;
    // getName() may just have given the picture to the GL, and the difference is what that added
    // to this frame.
    newBytes += texture.getBytesInGL() - before;
    // Unit 1 comes first, so that unit 0 is the active one afterwards.
    if (alpha)
        Renderer::shared()->bindTexture(1, alphaName);
    Renderer::shared()->bindTexture(0, name);
    lacksPictures |= texture.isUnderway();
    // With either name missing the picture can't be shown rightly, and draw() skips its pieces.
    return name && (!alpha || alphaName);
}

void Renderer::State::draw()
{
    Renderer* renderer = Renderer::shared();
    float matrix[16];
    // The vertices were transformed when they were collected, so the target's projection is all
    // that is left to apply.
    projection(matrix, Affine());
    glEnableVertexAttribArray(GLProgram::positionAttribute);
    glEnableVertexAttribArray(GLProgram::colorAttribute);
    glEnableVertexAttribArray(GLProgram::texCoordAttribute);

    // No piece has this base, so the first one drawn sets the attributes.
    uint32_t base = ~0u;
    uint32_t material = 0;
    bool isReady = true;
    GLProgram* program = nullptr;
    GLuint boundIndices = 0;
    for (const Piece& piece : pieces)
    {
        const Material& wanted = materials[piece.material];
        if (piece.material != material)
        {
            material = piece.material;
            if (GLProgram* next = programFor(wanted); next != program)
            {
                program = next;
                renderer->useProgram(program->getProgram());
                // Done after useProgram(), and again in every flush, as the target and so the
                // matrix may have changed since the last one.
                program->setBuiltins(matrix);
            }
            isReady = !wanted.texture || bind(*wanted.texture);
            renderer->setBlendFunc(wanted.blend);
        }
        if (!isReady)
            continue;
        if (piece.base != base)
        {
            base = piece.base;
            pointAttributes((base - flushed) * sizeof(Quad));
        }
        const GLuint from = piece.meshes ? indexBuffer.get() : quadIndices.get();
        if (from != boundIndices)
            glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, boundIndices = from);
        // With an index buffer bound the last argument is an offset in bytes, two for each index.
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(piece.indexCount), GL_UNSIGNED_SHORT,
                       reinterpret_cast<const void*>(size_t(piece.firstIndex) * 2));
        ++drawCalls;
    }
    // Others may draw from memory.
    glBindBuffer(GL_ARRAY_BUFFER, 0);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, 0);
}

void Renderer::flush()
{
    State& state = *m_state;
    if (m_next == state.flushed)
        return;
    // Must run while the runs are there and `visible` is still the rectangle the quads were drawn
    // under.
    state.survey(m_next);
    if (GLContext::exists())
    {
        state.plan(m_next);
        state.upload(m_next);
        state.draw();
    }
    state.runs.clear();
    state.meshes.clear();
    state.meshIndices.clear();
    state.vertexCount += (m_next - state.flushed) * 4;
    state.flushed = m_next;
    state.written = false;
    // The runs are gone, so the next drawing has to open one even if its material is the same.
    m_material = 0;
}

void Renderer::useProgram(unsigned program)
{
    glUseProgram(program);
}

void Renderer::bindTexture(unsigned unit, unsigned name)
{
    glActiveTexture(GL_TEXTURE0 + unit);
    glBindTexture(GL_TEXTURE_2D, name);
}

void Renderer::setBlendFunc(BlendFunc blend)
{
    // Alpha 0.5 over an opaque pixel, with one minus source alpha as the second factor, gives 0.5
    // * 1 + 1 * 0.5 = 1. With source alpha for both channels it would drop to 0.75.
    glEnable(GL_BLEND);
    // On a target with alpha of its own, a see-through picture must not make it thinner.
    glBlendFuncSeparate(blend.src, blend.dst, blend.src == GL_SRC_ALPHA ? GL_ONE : blend.src, blend.dst);
}

// Where it is drawn

void Renderer::State::projection(float (&matrix)[16], const Affine& transform) const
{
    // Maps the area to -1 to 1: at a width of 480 from 0, x = 0 goes to -1 and 480 to 1. The
    // minimum of 1 avoids dividing by an empty area. From the top, y is mirrored, so the highest
    // row is stored first.
    const float x = 2 / std::max(target.area.size.width, 1.f);
    const float y = (target.fromTop ? -2 : 2) / std::max(target.area.size.height, 1.f);
    const Affine view{
        x, 0, 0, y, -1 - target.area.minX() * x, (target.fromTop ? 1 : -1) - target.area.minY() * y};
    const Affine m = view * transform;
    // The third number of a position is no depth, so it goes nowhere.
    const float columns[16] = {m.a, m.b, 0, 0, m.c, m.d, 0, 0, 0, 0, 0, 0, m.tx, m.ty, 0, 1};
    std::copy_n(columns, 16, matrix);
}

void Renderer::getMatrix(float (&matrix)[16]) const
{
    m_state->projection(matrix, getTransform());
}

void Renderer::pushTransform(const Affine& transform)
{
    // Allocated on its own because the current space points to it, and its address has to hold
    // while the vector grows.
    auto* kept = new Affine(transform);
    m_state->outerSpaces.emplace_back(kept, DrawSpace::current);
    DrawSpace::current = {kept, DrawSpace::nextSerial()};
}

void Renderer::popTransform()
{
    if (m_state->outerSpaces.empty())
        return;
    const auto [kept, outer] = m_state->outerSpaces.back();
    m_state->outerSpaces.pop_back();
    DrawSpace::current = outer;
    // Freed last, once the current space no longer points to it.
    delete kept;
}

/** Nodes outside remember it by the mark of the rectangle, which returns with it. */
void Renderer::State::show(Renderer& renderer, const Rect& rect)
{
    visible = rect;
    for (const auto& [known, mark] : culledMarks)
    {
        if (known == rect)
        {
            renderer.m_culled = mark;
            return;
        }
    }
    // Marks are not given twice, so clearing costs no more than testing nodes outside once again.
    if (culledMarks.size() == 256)
        culledMarks.clear();
    renderer.m_culled = DrawSpace::nextSerial();
    culledMarks.emplace_back(rect, renderer.m_culled);
}

// Brings the target's scissor into force twice: as the rectangle that new quads are tested
// against, and in the GL. Needed after each change of target or scissor.
void Renderer::State::aim(Renderer& renderer)
{
    if (!target.scissored)
    {
        show(renderer, target.area);
        if (GLContext::exists())
            glDisable(GL_SCISSOR_TEST);
        return;
    }
    const Rect& rect = target.scissor;
    const Rect& area = target.area;
    const float left = std::max(rect.minX(), area.minX());
    const float bottom = std::max(rect.minY(), area.minY());
    // Widths are held at 0 or more, so a scissor outside the area gives an empty rectangle and not
    // a negative one.
    show(renderer, {left, bottom, std::max(std::min(rect.maxX(), area.maxX()) - left, 0.f),
                    std::max(std::min(rect.maxY(), area.maxY()) - bottom, 0.f)});
    if (!GLContext::exists())
        return;
    const float x = target.viewport[2] / std::max(area.size.width, 1.f);
    const float y = target.viewport[3] / std::max(area.size.height, 1.f);
    // Edges are rounded, not widths, so neighbours share a pixel edge: at 1.5 pixels a unit, 0 to
    // 1 and 1 to 3 become 0 to 2 and 2 to 5, without gap or overlap.
    const auto pixel = [](float at) { return static_cast<GLint>(std::lround(at)); };
    const GLint x0 = pixel((rect.minX() - area.minX()) * x);
    const GLint x1 = pixel((rect.maxX() - area.minX()) * x);
    GLint y0 = pixel((rect.minY() - area.minY()) * y);
    GLint y1 = pixel((rect.maxY() - area.minY()) * y);
    if (target.fromTop)
    {
        // In a target 100 pixels high, 10 to 30 from below becomes 70 to 90. The swap keeps y0 the
        // smaller one.
        std::swap(y0, y1);
        y0 = target.viewport[3] - y0;
        y1 = target.viewport[3] - y1;
    }
    glEnable(GL_SCISSOR_TEST);
    glScissor(target.viewport[0] + x0, target.viewport[1] + y0, std::max(x1 - x0, 0), std::max(y1 - y0, 0));
}

void Renderer::setScissor(const Rect& rect)
{
    // Waiting quads were added under the old scissor and have to be drawn with it. The new one
    // replaces it; cutting one with another is left to Clipping.
    flush();
    m_state->target.scissored = true;
    m_state->target.scissor = rect;
    m_state->aim(*this);
}

void Renderer::clearScissor()
{
    flush();
    m_state->target.scissored = false;
    m_state->aim(*this);
}

const Rect* Renderer::getScissor() const
{
    return m_state->target.scissored ? &m_state->target.scissor : nullptr;
}

// Narrows the scissor for as long as the object lives, never beyond the one around it. Nested ones
// have to end in reverse order, since each puts back what it found.
Clipping::Clipping(const Rect& rect) : m_rect(rect), m_hadOuter(Renderer::shared()->getScissor())
{
    if (m_hadOuter)
    {
        // Copied, because the pointer leads into the state that setScissor() changes below.
        m_outer = *Renderer::shared()->getScissor();
        const float x = std::max(rect.minX(), m_outer.minX());
        const float y = std::max(rect.minY(), m_outer.minY());
        m_rect = {x, y, std::max(0.f, std::min(rect.maxX(), m_outer.maxX()) - x),
                  std::max(0.f, std::min(rect.maxY(), m_outer.maxY()) - y)};
    }
    Renderer::shared()->setScissor(m_rect);
}

Clipping::~Clipping()
{
    if (m_hadOuter)
        Renderer::shared()->setScissor(m_outer);
    else
        Renderer::shared()->clearScissor();
}

const Rect& Renderer::getDrawingArea() const
{
    return m_state->target.area;
}

void Renderer::State::restart(Renderer& renderer)
{
    // Vertices and marks stay in place; just the position goes back. What waits has to be flushed
    // before.
    renderer.m_next = flushed = 0;
    flushes = 0;
    ++frame;
}

void Renderer::beginFrame(const Rect& area)
{
    flush();
    State& state = *m_state;
    state.restart(*this);
    state.inFrame = true;
    state.drawCalls = state.vertexCount = 0;
    state.newBytes = 0;
    state.lacksPictures = false;
    // Numbers of materials long gone are given anew.
    if (state.materials.size() > 4096)
    {
        // Slots name materials by number, so their marks must go too; kept quads would otherwise
        // turn up with whatever material gets the number next.
        state.materials.resize(1);
        state.lastNumber = 0;
        std::fill(m_slots, m_slots + state.capacity, Slot{noMark, 0, 0});
    }
    state.target = {};
    state.target.area = area;
    if (GLContext::exists())
    {
        // The viewport is taken as the caller has set it, so it has to be right before the frame
        // begins.
        glGetIntegerv(GL_VIEWPORT, state.target.viewport);
        if (state.quadIndices.get())
            invalidateState(); // a context may come unannounced
    }
    state.aim(*this);
}

void Renderer::endFrame()
{
    flush();
    m_state->inFrame = false;
}

bool Renderer::isOnScreen() const
{
    return m_state->outerTargets.empty();
}

void Renderer::restartFrame()
{
    // The area is copied first, because beginFrame() resets the target that the reference would
    // lead into. It also switches the scissor off, so the clear below reaches everything.
    beginFrame(Rect(m_state->target.area));
    if (GLContext::exists())
        glClear(GL_COLOR_BUFFER_BIT);
}

// What hides the rest

// Panels have round corners: the few pixels that they leave on the screen's are no reason to draw the rest.
static constexpr float cornerSide = 40;

// Starts watching what is drawn from here on. Something drawn earlier in the frame makes the kept
// corners outdated, and they are taken anew if endCover() asked for them. If nothing lies below,
// the kept ones are drawn in its place.
void Renderer::beginCover()
{
    State& state = *m_state;
    if (isOnScreen() && m_next > 0)
    {
        state.cornersContext = 0;
        if (std::exchange(state.wantsCorners, false))
        {
            // The copy reads the framebuffer, so what lies below must have arrived there.
            flush();
            state.keepCorners();
        }
    }
    else if (isOnScreen() && state.cornersContext == GLContext::serial())
        state.drawCorners(*this);
    state.watchesCover = isOnScreen();
    state.uncovered.assign(1, state.target.area);
    // Earlier slots, the corners just drawn among them, don't count as cover.
    state.surveyed = m_next;
}

// True when what lies below can be left out. If corners stay open and no copy exists in this
// context, the answer is false for now: a further frame draws what is below, beginCover() copies
// its corners, and then the answer can be true.
bool Renderer::endCover()
{
    State& state = *m_state;
    const auto isInCorner = [&area = state.target.area](const Rect& open)
    {
        // On an area of 480 x 320 a piece from (0, 308) to (12, 320) passes, as 12 <= 40 and 308
        // >= 280. A strip along a whole side fails.
        return (open.maxX() <= area.minX() + cornerSide || open.minX() >= area.maxX() - cornerSide) &&
               (open.maxY() <= area.minY() + cornerSide || open.minY() >= area.maxY() - cornerSide);
    };
    state.survey(m_next);
    if (!std::exchange(state.watchesCover, false) || !std::ranges::all_of(state.uncovered, isInCorner))
        return false;
    state.wantsCorners = !state.uncovered.empty() && state.cornersContext != GLContext::serial();
    return !state.wantsCorners;
}

/** The four lie in one picture as on the screen. */
void Renderer::State::keepCorners()
{
    cornersContext = GLContext::serial();
    if (!GLContext::exists())
        return;
    const GLint* view = target.viewport;
    // In pixels, rounded up: 40 units of 480 on a viewport 960 wide are 80.
    const int wide = static_cast<int>(std::ceil(cornerSide * view[2] / target.area.size.width));
    const int high = static_cast<int>(std::ceil(cornerSide * view[3] / target.area.size.height));
    if (!corners)
        corners = new Texture;
    const std::vector<uint8_t> black(size_t(wide) * high * 4 * 3);
    corners->initWithData(black.data(), false, wide * 2, high * 2, {});
    // Corners that touch in the picture lie far apart on the screen, and smoothing would mix them
    // along the seam.
    corners->setSmooth(false);
    // The copies below go into the texture bound to the active unit.
    Renderer::shared()->bindTexture(0, corners->getName());
    for (const int x : {0, 1})
        for (const int y : {0, 1})
            glCopyTexSubImage2D(GL_TEXTURE_2D, 0, x * wide, y * high, view[0] + x * (view[2] - wide),
                                view[1] + y * (view[3] - high), wide, high);
}

void Renderer::State::drawCorners(Renderer& renderer) const
{
    if (!corners)
        return;
    // The way back from pixels to units: 160 / 2 * 480 / 960 = 40.
    const float wide = corners->getPixelsWide() / 2.f * target.area.size.width / target.viewport[2];
    const float high = corners->getPixelsHigh() / 2.f * target.area.size.height / target.viewport[3];
    for (const float x : {0.f, 1.f})
        for (const float y : {0.f, 1.f})
        {
            const float left = x > 0 ? target.area.maxX() - wide : target.area.minX();
            const float bottom = y > 0 ? target.area.maxY() - high : target.area.minY();
            const Color4B white(255, 255, 255, 255);
            // The copy from the framebuffer has its lowest row first, so v grows upwards here and
            // the lower corners take the lower half.
            const Quad quad{{left, bottom + high, 0, white, x / 2, (y + 1) / 2},
                            {left, bottom, 0, white, x / 2, y / 2},
                            {left + wide, bottom + high, 0, white, (x + 1) / 2, (y + 1) / 2},
                            {left + wide, bottom, 0, white, (x + 1) / 2, y / 2}};
            renderer.addWorldQuads({corners}, &quad, 1);
        }
}

/** Where nothing shows through the quad; nothing when that is little. */
Rect Renderer::State::coveredBy(const Vertex* corners, const Material& material) const
{
    // On 480 x 320 anything below 1536 square units is passed over; small quads would mostly cut
    // the open area into more pieces.
    constexpr float leastShare = 0.01f;
    constexpr float askew = 0.1f;
    const Vertex& a = corners[0]; // top left
    const Vertex& b = corners[3]; // bottom right
    // Cut to the visible rectangle, since what the scissor takes away hides nothing.
    const float left = std::max(std::min(a.x, b.x), visible.minX());
    const float right = std::min(std::max(a.x, b.x), visible.maxX());
    const float bottom = std::max(std::min(a.y, b.y), visible.minY());
    const float top = std::min(std::max(a.y, b.y), visible.maxY());
    if (right <= left || top <= bottom ||
        (right - left) * (top - bottom) < leastShare * target.area.size.width * target.area.size.height)
        return {};
    // The other two corners must complete an upright rectangle, give or take 0.1 units in all. A
    // turned quad hides less than its bounding box.
    if (std::abs(corners[1].x - a.x) + std::abs(corners[1].y - b.y) + std::abs(corners[2].x - b.x) +
            std::abs(corners[2].y - a.y) >
        askew)
        return {};
    if (std::any_of(corners, corners + 4, [](const Vertex& corner) { return corner.color.a != 255; }))
        return {};
    if (material.texture)
    {
        // Texture coordinates become pixels for the question. The smaller value and the absolute
        // difference also cover flipped pictures.
        const auto wide = static_cast<float>(material.texture->getPixelsWide());
        const auto high = static_cast<float>(material.texture->getPixelsHigh());
        if (!material.texture->isOpaqueIn({std::min(a.u, b.u) * wide, std::min(a.v, b.v) * high,
                                           std::abs(a.u - b.u) * wide, std::abs(a.v - b.v) * high}))
            return {};
    }
    return {left, bottom, right - left, top - bottom};
}

/** Cuts what is covered out of what is not. */
void Renderer::State::survey(uint32_t end)
{
    constexpr size_t mostPieces = 64;
    constexpr float seam = 0.5f; // narrower than a pixel
    // A stencil may cut holes into quads, and drawing into another target hides nothing on the
    // screen. Giving up leaves the area open, which at worst means drawing more than needed.
    if (!watchesCover || uncovered.empty() || uncovered.size() > mostPieces || !outerTargets.empty() ||
        (GLContext::exists() && glIsEnabled(GL_STENCIL_TEST)))
        return;
    for (size_t i = 0; i < runs.size(); ++i)
    {
        const Run& run = runs[i];
        const Material& material = materials[run.material];
        // Under other blend functions even opaque pixels may let something through, and a program
        // of its own may change the alpha.
        const bool mixes = material.blend == BlendFunc() || material.blend == BlendFunc::premultiplied;
        if (run.meshes || material.program || !mixes)
            continue;
        const uint32_t runEnd = i + 1 < runs.size() ? runs[i + 1].first : end;
        // A run can begin before beginCover() or an earlier survey; its slots up to there are not
        // looked at again.
        for (uint32_t slot = std::max(run.first, surveyed); slot < runEnd; ++slot)
        {
            const Rect hidden = coveredBy(vertices + size_t(slot) * 4, material);
            if (hidden.size == Size())
                continue;
            std::vector<Rect> left;
            const auto keep = [&](float x0, float y0, float x1, float y1)
            {
                if (x1 - x0 > seam && y1 - y0 > seam)
                    left.emplace_back(x0, y0, x1 - x0, y1 - y0);
            };
            for (const Rect& open : uncovered)
            {
                // Leaves up to four pieces: below, left, right, above. Cutting 20 to 80 by 30 to
                // 70 out of 0 to 100 squared leaves 100 x 30, 20 x 40, 20 x 40 and 100 x 30.
                // Clamping makes a rectangle above or below leave the open one whole, and one
                // beside it merely split it into bands.
                const float bottom = std::clamp(hidden.minY(), open.minY(), open.maxY());
                const float top = std::clamp(hidden.maxY(), open.minY(), open.maxY());
                keep(open.minX(), open.minY(), open.maxX(), bottom);
                keep(open.minX(), bottom, std::min(hidden.minX(), open.maxX()), top);
                keep(std::max(hidden.maxX(), open.minX()), bottom, open.maxX(), top);
                keep(open.minX(), top, open.maxX(), open.maxY());
            }
            uncovered = std::move(left);
            if (uncovered.empty())
                return;
        }
    }
    surveyed = end;
}

void Renderer::pushTarget(unsigned framebuffer, const Rect& area, int width, int height, bool fromTop)
{
    flush();
    State& state = *m_state;
    const bool drawing = GLContext::exists();
    if (drawing)
    {
        // Asked before the new framebuffer is bound, and stored with the outer target, which is
        // pushed afterwards.
        glGetIntegerv(GL_FRAMEBUFFER_BINDING, &state.target.framebuffer);
        glGetIntegerv(GL_VIEWPORT, state.target.viewport);
        glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
        glViewport(0, 0, width, height);
    }
    state.outerTargets.push_back(state.target);
    state.target = {area, static_cast<GLint>(framebuffer), {0, 0, width, height}, fromTop, false, {}};
    state.aim(*this);
}

void Renderer::popTarget()
{
    // The waiting quads belong to the inner target, whose framebuffer is still bound here.
    flush();
    State& state = *m_state;
    if (state.outerTargets.empty())
        return;
    state.target = state.outerTargets.back();
    state.outerTargets.pop_back();
    if (GLContext::exists())
    {
        const GLint* viewport = state.target.viewport;
        glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(state.target.framebuffer));
        glViewport(viewport[0], viewport[1], viewport[2], viewport[3]);
    }
    // The GL has one scissor for all framebuffers, so the outer target's has to be set again.
    state.aim(*this);
    // Pictures made between frames don't pile up.
    if (!state.inFrame && state.outerTargets.empty())
        state.restart(*this);
}

bool Renderer::hadAllPictures() const
{
    return !m_state->lacksPictures;
}

unsigned Renderer::getDrawCalls() const
{
    return m_state->drawCalls;
}

void Renderer::countDrawCall()
{
    ++m_state->drawCalls;
}

unsigned Renderer::getVertexCount() const
{
    // Counts slots drawn and waiting, four vertices each, so the unused rest of a mesh's last slot
    // is included.
    return m_state->vertexCount + (m_next - m_state->flushed) * 4;
}

void Renderer::invalidateState()
{
    // A new context may get the handle of a lost one, and another one may know a buffer of the same name.
    const GLuint known = m_state->quadIndices.get();
    // The quad indices serve as witness, being made at the first upload and then kept. If the GL
    // no longer knows them in the same context, everything else made there is taken as lost too.
    if (!known || m_state->madeIn != eglGetCurrentContext() || !glIsBuffer(known))
        GLContext::renew();
}

bool Renderer::hasContext()
{
    return GLContext::exists();
}
