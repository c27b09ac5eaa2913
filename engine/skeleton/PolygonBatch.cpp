/*
 * Gathers pieces into one list of vertices and one of indices, so that many small pieces cost one
 * call to the renderer. Shader and blend are read when flush hands the lists over, so a caller has
 * to flush before changing them, and once more after the last piece.
 */
#include "engine/skeleton/PolygonBatch.h"

#include "engine/draw/Renderer.h"

#include <algorithm>

PolygonBatch::PolygonBatch(size_t capacity) : m_capacity(capacity)
{
    m_vertices.reserve(capacity);
    m_triangles.reserve(capacity * 3);
}

PolygonBatch* PolygonBatch::create(int vertexCapacity)
{
    // Indices have 16 bits.
    auto* const batch = new PolygonBatch(static_cast<size_t>(std::clamp(vertexCapacity, 4, 65536)));
    batch->autorelease();
    return batch;
}

void PolygonBatch::add(Texture* texture, const std::vector<Vertex>& vertices,
                       const std::vector<uint16_t>& triangles)
{
    if (texture != m_texture || m_vertices.size() + vertices.size() > m_capacity ||
        m_triangles.size() + triangles.size() > m_capacity * 3)
        flush();
    m_texture = texture;
    const size_t first = m_vertices.size();
    m_vertices.insert(m_vertices.end(), vertices.begin(), vertices.end());
    // A piece counts its corners from 0; behind 8 vertices its corner 2 becomes 10.
    for (uint16_t corner : triangles)
        m_triangles.push_back(static_cast<uint16_t>(first + corner));
}

void PolygonBatch::flush()
{
    if (m_triangles.empty())
        return;
    Renderer* const renderer = Renderer::shared();
    renderer->addTriangles({m_texture, m_program, m_blend}, m_vertices.data(),
                           static_cast<int>(m_vertices.size()), m_triangles.data(),
                           static_cast<int>(m_triangles.size()), renderer->getTransform());
    m_vertices.clear();
    m_triangles.clear();
}
