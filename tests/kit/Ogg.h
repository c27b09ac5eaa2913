#pragma once

#include <cstdint>
#include <string>

inline std::string bytesOf(uint64_t value, size_t bytes)
{
    std::string text;
    for (size_t i = 0; i < bytes; ++i, value >>= 8)
        text += static_cast<char>(value);
    return text;
}

/** The first and the last page of a stream; nothing between them is looked at. */
inline std::string ogg(double seconds)
{
    const uint32_t rate = 44100;
    auto page = [](uint64_t samples, const std::string& content)
    { return "OggS" + bytesOf(0, 2) + bytesOf(samples, 8) + bytesOf(0, 13) + content; };
    return page(0, "\1vorbis" + bytesOf(0, 4) + bytesOf(1, 1) + bytesOf(rate, 4) + bytesOf(0, 14)) +
           page(static_cast<uint64_t>(seconds * rate), "sound");
}
