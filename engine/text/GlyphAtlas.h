#pragma once

#include "engine/base/Ref.h"

#include <cstdint>
#include <vector>

class Texture;

/**
 * Pictures that hold the shapes of glyphs, white, for all system fonts and sizes: texts that stand side by
 * side are drawn together, and a changed text costs no new picture.
 */
class GlyphAtlas
{
public:
    /** A cell with a clear border of one pixel round the shape. Null texture: none was made. */
    struct Cell
    {
        Texture* texture = nullptr;
        int x = 0;
        int y = 0;
        int width = 0;
        int height = 0;
    };
    static constexpr int border = 1;
    static constexpr int pageSide = 512;

    static GlyphAtlas& shared();

    /** Coverage, one byte a pixel. Larger shapes than a page get no cell. */
    Cell add(const uint8_t* coverage, int width, int height);
    /** Call before drawing: hands over what was added. */
    void upload();
    bool isFull() const { return m_pages.size() > maxPages; }
    /** Starts anew. Cells of an older generation are gone. */
    void clear();
    unsigned getGeneration() const { return m_generation; }

private:
    static constexpr size_t maxPages = 16;
    struct Page
    {
        Ref<Texture> texture;
        std::vector<uint8_t> pixels;
        int x = 0; // where the next cell goes
        int y = 0;
        int rowHeight = 0;
        int changedFrom = pageSide; // rows that the texture lacks
        int changedTo = 0;
    };
    std::vector<Page> m_pages;
    unsigned m_generation = 1;
    bool m_changed = false;
};
