#pragma once

#include "engine/base/Geometry.h"
#include "engine/draw/Quad.h"

#include <cstdint>
#include <string>
#include <vector>

struct TextDefinition;
class Texture;

/** Lays out and draws texts in the platform's font. Both work in whole pixels and agree on the size. */
namespace TextPainter
{
/** Huge texts are cut where a picture of them would end. */
Size measure(const std::string& text, const TextDefinition& definition);

struct Picture
{
    int width = 0;
    int height = 0;
    std::vector<uint8_t> pixels; // RGBA with straight alpha, from the top
};
Picture paint(const std::string& text, const TextDefinition& definition);

/** A painted text as shapes from the atlas, for as long as that is of this generation. */
struct Shapes
{
    struct Run
    {
        Texture* texture;
        int count;
    };
    std::vector<Quad> quads; // not coloured yet
    std::vector<Run> runs;   // all quads, in order
    size_t strokes = 0;      // so many come first
    unsigned generation = 0;
    bool tooLarge = false; // a glyph has no room in the atlas
};
void shape(const std::string& text, const TextDefinition& definition, Shapes& shapes);
} // namespace TextPainter
