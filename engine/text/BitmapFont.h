#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"

#include <cstdint>
#include <string>
#include <unordered_map>
#include <unordered_set>

class Texture;

/** A font whose glyphs lie in a picture. Lengths in pixels of the picture. */
class BitmapFont : public RefObject
{
public:
    struct Glyph
    {
        Rect rect; // from the picture's top left
        int xOffset = 0;
        int yOffset = 0; // of the glyph's top, from the top of the line
        int xAdvance = 0;
    };

    /** From the cache, or loaded into it; null, with a log line, when the file is missing or damaged. */
    static BitmapFont* fontWithFile(const std::string& file);
    static void purgeCache();

    const std::unordered_map<uint32_t, Glyph>& getGlyphs() const { return m_glyphs; }
    bool hasCharacter(uint32_t code) const { return glyph(code) != nullptr; }
    /** Null for a character that the font lacks. */
    const Glyph* glyph(uint32_t code) const;
    /** Keyed first x 65536 + second. */
    const std::unordered_map<uint32_t, int>& getKerningTable() const { return m_kerning; }
    int kerning(uint32_t first, uint32_t second) const;
    /** One log line for each character. */
    void reportMissing(uint32_t code) const;

    int getSize() const { return m_size; }
    int getLineHeight() const { return m_lineHeight; }
    /** The picture's full path. */
    const std::string& getAtlasName() const { return m_atlasName; }
    /** From the texture cache, where it stays for as long as the font; null, with a log line, when the
     * picture can't be loaded. */
    Texture* getTexture() const;

private:
    BitmapFont() = default;
    ~BitmapFont() override;
    bool parse(const std::string& text, const std::string& file);

    std::unordered_map<uint32_t, Glyph> m_glyphs;
    std::unordered_map<uint32_t, int> m_kerning;
    mutable std::unordered_set<uint32_t> m_reported;
    mutable Ref<Texture> m_texture;
    std::string m_atlasName;
    int m_size = 0;
    int m_lineHeight = 0;
};
