#pragma once

#include "engine/base/Geometry.h"

#include <cstdint>
#include <string>
#include <vector>

struct TextDefinition;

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
} // namespace TextPainter
