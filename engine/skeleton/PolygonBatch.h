#pragma once

#include "engine/draw/Quad.h"

#include "engine/base/RefObject.h"

#include <vector>

class GLProgram;
class Texture;

/** Collects triangles of one texture and hands them to the renderer in one piece. */
class PolygonBatch : public RefObject
{
public:
    /** Room for that many vertices, and for three times as many indices. */
    static PolygonBatch* create(int vertexCapacity = 2000);

    /** Draws what it holds first when the texture changes or the room runs out. */
    void add(Texture* texture, const std::vector<Vertex>& vertices, const std::vector<uint16_t>& triangles);
    /** Draws what it holds, in the space of the node being drawn, and empties it. */
    void flush();

    /** For what is flushed from now on. */
    void setBlendFunc(BlendFunc blend) { m_blend = blend; }
    /** Null for the standard one; not retained. */
    void setShaderProgram(GLProgram* program) { m_program = program; }

private:
    explicit PolygonBatch(size_t capacity);

    size_t m_capacity;
    std::vector<Vertex> m_vertices;
    std::vector<uint16_t> m_triangles;
    Texture* m_texture = nullptr;
    GLProgram* m_program = nullptr;
    BlendFunc m_blend;
};
