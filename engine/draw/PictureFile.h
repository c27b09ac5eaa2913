#pragma once

#include <cstdint>
#include <string>
#include <vector>

/** A file read for the GL: PNG, JPEG, TIFF, ".pvr.ccz", and ".pkm" with its "_alpha.pkm". Any thread. */
struct PictureFile
{
    enum class Format : uint8_t
    {
        rgb,
        rgba,
        etc1 // blocks of 4 x 4 pixels in 8 bytes
    };

    struct Plane
    {
        int width = 0;
        int height = 0;
        Format format = Format::rgba;
        std::vector<uint8_t> data; // rows from the top

        /** Turns ETC1 blocks into RGB, for a GL that doesn't know them. */
        void decode();
    };

    /** False, with a log line, when the file is missing or damaged. */
    bool load(const std::string& path);
    /** The sizes without the pixels, where the first bytes tell them; other files are loaded. */
    bool look(const std::string& path);

    Plane colors;
    /** Its red channel is the alpha; without data but for a pair of ".pkm" files. */
    Plane alpha;
    /** Squares of 4 x 4 pixels, row by row: whether nothing shows through. */
    std::vector<bool> opaqueSquares;
    bool isPVR = false;

private:
    void findOpaqueSquares();
};
