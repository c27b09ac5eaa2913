/*
 * Packs glyph shapes into square pages, row by row from left to right, and opens a new page when
 * the last has no room. add writes only to the page's copy in memory and widens its range of
 * changed rows; upload later hands those rows to the textures. Cells point to textures that the
 * pages own, so after clear a holder must compare generations before using one. add doesn't look
 * at isFull, which is left to its callers.
 */
#include "engine/text/GlyphAtlas.h"

#include "engine/draw/Texture.h"

#include <algorithm>

GlyphAtlas& GlyphAtlas::shared()
{
    static auto* atlas = new GlyphAtlas;
    return *atlas;
}

GlyphAtlas::Cell GlyphAtlas::add(const uint8_t* coverage, int width, int height)
{
    // A shape of 10 by 12 takes 12 by 14 with its border; the size is filled in even when no
    // texture is.
    Cell cell{nullptr, 0, 0, width + 2 * border, height + 2 * border};
    if (width <= 0 || height <= 0 || cell.width > pageSide || cell.height > pageSide)
        return cell;

    Page* page = m_pages.empty() ? nullptr : &m_pages.back();
    if (page && page->x + cell.width > pageSide)
    {
        // The next row starts below the tallest cell of this one.
        page->x = 0;
        page->y += page->rowHeight;
        page->rowHeight = 0;
    }
    if (!page || page->y + cell.height > pageSide)
    {
        m_pages.push_back({makeRef<Texture>(), {}});
        page = &m_pages.back();
        // White everywhere, so that filtering mixes in no other colour.
        page->pixels.resize(static_cast<size_t>(pageSide) * pageSide * 4, 255);
        for (size_t i = 3; i < page->pixels.size(); i += 4)
            page->pixels[i] = 0;
        page->texture->initWithData(page->pixels.data(), true, pageSide, pageSide, {pageSide, pageSide});
    }
    cell.texture = page->texture;
    cell.x = page->x;
    cell.y = page->y;
    for (int row = 0; row < height; ++row)
    {
        const uint8_t* from = coverage + static_cast<ptrdiff_t>(row) * width;
        // The 3 picks the alpha byte; the colour stays white and the border clear.
        uint8_t* to =
            &page->pixels[(static_cast<size_t>(cell.y + border + row) * pageSide + cell.x + border) * 4 + 3];
        for (int i = 0; i < width; ++i)
            to[static_cast<ptrdiff_t>(i) * 4] = from[i];
    }
    page->x += cell.width;
    page->rowHeight = std::max(page->rowHeight, cell.height);
    page->changedFrom = std::min(page->changedFrom, cell.y);
    page->changedTo = std::max(page->changedTo, cell.y + cell.height);
    m_changed = true;
    return cell;
}

void GlyphAtlas::upload()
{
    if (!m_changed)
        return;
    m_changed = false;
    for (Page& page : m_pages)
    {
        // A page without new cells passes 512 and 0, an empty range.
        page.texture->changeRows(page.pixels.data(), page.changedFrom, page.changedTo);
        page.changedFrom = pageSide;
        page.changedTo = 0;
    }
}

void GlyphAtlas::clear()
{
    m_pages.clear();
    ++m_generation;
    m_changed = false;
}
