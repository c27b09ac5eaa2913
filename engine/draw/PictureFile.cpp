/*
 * Reads pictures as planes of pixels or of ETC1 blocks, with an optional second PKM file for the
 * alpha. look tries to learn the size from the first bytes alone and falls back to load, which
 * reads everything. Both start by clearing the object. After a successful load, findOpaqueSquares
 * marks the 4 x 4 squares that hide what is behind them. ETC1 data stays packed until
 * Plane::decode turns it into RGB.
 */
#include "engine/draw/PictureFile.h"

#include "engine/base/Log.h"
#include "engine/draw/Image.h"
#include "engine/files/CCFileUtils.h"

#include <string_view>
#include <zlib.h>

namespace
{
using Plane = PictureFile::Plane;

// The same limits as in Image's decoders. They have to change together, or look would accept a PNG
// that load then refuses.
constexpr uint32_t longestSide = 16384;
constexpr uint64_t mostPixels = 32 << 20;

/** Gives its pixels away. */
struct Decoder : Image
{
    // Moves the pixels out instead of copying them, so it is good for one call; afterwards the
    // image keeps its size but has no data.
    Plane take()
    {
        return {m_width, m_height, m_hasAlpha ? PictureFile::Format::rgba : PictureFile::Format::rgb,
                std::move(m_pixels)};
    }
};

bool isLegal(uint64_t width, uint64_t height)
{
    return width > 0 && height > 0 && width <= longestSide && height <= longestSide &&
           width * height <= mostPixels;
}

/** The size at the beginning of a PNG or PKM file. */
bool readSize(const std::string& path, Plane& plane)
{
    // 24 bytes reach exactly to the end of a PNG's height: signature 8, chunk length 4, chunk name
    // 4, width 4, height 4. The smallest PKM, a header of 16 and one block of 8, is just as long.
    const std::string head = CCFileUtils::shared()->readStart(path, 24);
    const auto number = [&](size_t at, int bytes)
    {
        // Higher byte first: 1, 2 gives 258. The cast to uint8_t keeps bytes from 128 up from
        // being sign-extended over the others.
        uint32_t value = 0;
        while (bytes-- > 0)
            value = value << 8 | uint8_t(head[at++]);
        return value;
    };
    using namespace std::literals;
    uint32_t width = 0;
    uint32_t height = 0;
    if (head.size() < 24)
        return false;
    // The sv literal matters: the signature contains zero bytes, at which an ordinary string would
    // end.
    if (head.starts_with("\x89PNG\r\n\x1a\n\0\0\0\rIHDR"sv))
    {
        width = number(16, 4);
        height = number(20, 4);
    }
    else if (head.starts_with("PKM "))
    {
        width = number(12, 2);
        height = number(14, 2);
    }
    // The plane is filled in before the check, so after false its size means nothing. An unknown
    // kind of file arrives here as 0 x 0 and fails.
    plane.width = static_cast<int>(width);
    plane.height = static_cast<int>(height);
    return isLegal(width, height);
}

// Rounds up, so 5 x 4 pixels take 2 blocks; a side of 0 gives none.
size_t blocksOf(int width, int height)
{
    return size_t(width + 3) / 4 * (size_t(height + 3) / 4);
}

/** "PKM 10", type 0, the size in whole blocks, the size; numbers of 2 bytes, the higher one first. */
bool readPkm(std::string_view file, Plane& plane)
{
    constexpr size_t header = 16;
    if (file.size() < header || !file.starts_with("PKM "))
        return false;
    auto number = [&](size_t at) { return uint8_t(file[at]) << 8 | uint8_t(file[at + 1]); };
    plane.width = number(12);
    plane.height = number(14);
    // Each block has 8 bytes: 10 x 10 pixels need 9 blocks, thus 72 bytes. A side of 0 is caught
    // by the length of 0, a size too great for the file by the comparison. Bytes after the last
    // block are ignored.
    size_t length = blocksOf(plane.width, plane.height) * 8;
    if (number(6) != 0 || length == 0 || file.size() - header < length)
        return false;
    plane.format = PictureFile::Format::etc1;
    plane.data.assign(file.begin() + header, file.begin() + header + length);
    return true;
}

/** Unpacks a zlib or gzip stream bit by bit, so that a header is judged before its pixels take memory. */
class Unpacker
{
public:
    // Keeps only a pointer, so the packed bytes must outlive the object. zlib wants a non-const
    // pointer but doesn't write through it.
    explicit Unpacker(std::string_view packed)
    {
        m_stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.data()));
        m_stream.avail_in = static_cast<uInt>(packed.size());
        // Adding 32 makes zlib recognise either kind of header by itself.
        const int zlibOrGzip = MAX_WBITS + 32;
        m_ready = inflateInit2(&m_stream, zlibOrGzip) == Z_OK;
    }
    ~Unpacker() { inflateEnd(&m_stream); }

    // Goes on where the last call stopped and succeeds only if the whole buffer was filled. A
    // stream that breaks off after those bytes does no harm yet, which is what lets
    // readSizeOfPackedPvr work with the start of a file.
    bool read(void* buffer, size_t length)
    {
        // Without output space zlib can report an error even though nothing is wrong, as with
        // metadata of length 0.
        if (length == 0)
            return true;
        m_stream.next_out = static_cast<Bytef*>(buffer);
        m_stream.avail_out = static_cast<uInt>(length);
        int result = m_ready ? inflate(&m_stream, Z_SYNC_FLUSH) : Z_ERRNO;
        return (result == Z_OK || result == Z_STREAM_END) && m_stream.avail_out == 0;
    }

private:
    z_stream m_stream = {};
    bool m_ready = false;
};

/** Version 3 of the PVR header. */
struct PvrHeader
{
    // The unpacked bytes are written straight over this struct, so the order and widths of its
    // fields must stay as they are; note that the height precedes the width. The assertion below
    // catches padding or a changed size.
    uint32_t version;
    uint32_t flags;
    char channels[4]; // "rgba", "rgb"
    uint8_t bits[4];
    uint32_t colorSpace;
    uint32_t channelType;
    uint32_t height;
    uint32_t width;
    uint32_t depth;
    uint32_t surfaces;
    uint32_t faces;
    uint32_t mipmaps;
    uint32_t metaDataSize;
};
static_assert(sizeof(PvrHeader) == 52);

/** False for a kind of pixels that isn't known, too. */
bool readHeader(Unpacker& packed, PvrHeader& header, Plane& plane)
{
    if (!packed.read(&header, sizeof header) || header.version != 0x03525650 ||
        !isLegal(header.width, header.height))
        return false;
    const std::string_view bits(reinterpret_cast<char*>(header.bits), 4);
    const bool hasAlpha = memcmp(header.channels, "rgba", 4) == 0;
    // Comparing 4 bytes includes the literal's closing zero, so "rgb" followed by another channel
    // name is refused.
    if (!hasAlpha && memcmp(header.channels, "rgb", 4) != 0)
        return false;
    // Accepts 8 bits per channel, or 16 bits per pixel split as 4-4-4-4 with alpha and 5-6-5
    // without. The explicit length keeps the zero at the end.
    const std::string_view wide(hasAlpha ? "\x08\x08\x08\x08" : "\x08\x08\x08\0", 4);
    const std::string_view narrow(hasAlpha ? "\4\4\4\4" : "\5\6\5\0", 4);
    if (bits != wide && bits != narrow)
        return false;
    plane.width = static_cast<int>(header.width);
    plane.height = static_cast<int>(header.height);
    plane.format = hasAlpha ? PictureFile::Format::rgba : PictureFile::Format::rgb;
    return true;
}

bool readSizeOfPackedPvr(const std::string& path, Plane& plane)
{
    const std::string start =
        CCFileUtils::shared()->readStart(path, 1024); // the header, however it is packed
    Unpacker packed(start);
    PvrHeader header;
    return readHeader(packed, header, plane);
}

bool readPackedPvr(std::string_view file, Plane& plane)
{
    Unpacker packed(file);
    PvrHeader header;
    char metaData[4096];
    // The size is checked against the buffer before the read. The metadata isn't used, but it has
    // to be unpacked to get to the pixels, as the stream can't skip.
    if (!readHeader(packed, header, plane) || header.metaDataSize > sizeof metaData ||
        !packed.read(metaData, header.metaDataSize))
        return false;

    const bool hasAlpha = plane.format == PictureFile::Format::rgba;
    const size_t count = size_t(header.width) * header.height;
    plane.data.resize(count * (hasAlpha ? 4 : 3));
    // One entry is enough to tell the layouts apart, since readHeader let only two patterns
    // through.
    if (header.bits[0] == 8)
        return packed.read(plane.data.data(), plane.data.size());

    std::vector<uint16_t> pixels(count);
    if (!packed.read(pixels.data(), count * 2))
        return false;
    uint8_t* to = plane.data.data();
    for (uint16_t pixel : pixels)
    {
        if (hasAlpha)
        {
            // Red is in the highest four bits. Times 17 spreads 0..15 over 0..255: 0xF08C becomes
            // 255, 0, 136, 204.
            for (int shift = 12; shift >= 0; shift -= 4)
                *to++ = (pixel >> shift & 15) * 17;
            continue;
        }
        // Repeating the top bits in the gap below makes the greatest value come out as 255: red 31
        // gives 248 | 7 = 255, red 16 gives 128 | 4 = 132.
        int r = pixel >> 11;
        int g = pixel >> 5 & 63;
        int b = pixel & 31;
        *to++ = static_cast<uint8_t>(r << 3 | r >> 2);
        *to++ = static_cast<uint8_t>(g << 2 | g >> 4);
        *to++ = static_cast<uint8_t>(b << 3 | b >> 2);
    }
    return true;
}

/** Two halves of a block, each a base colour whose brightness varies by one row of the table. */
void decodeBlock(const uint8_t* block, uint8_t (&pixels)[4][4][3])
{
    static constexpr int steps[8][2] = {{2, 8},   {5, 17},  {9, 29},   {13, 42},
                                        {18, 60}, {24, 80}, {33, 106}, {47, 183}};
    const bool differential = block[3] & 2;
    // Set, the halves lie one above the other; otherwise side by side.
    const bool stacked = block[3] & 1;

    int base[2][3];
    for (int i = 0; i < 3; ++i)
    {
        int byte = block[i];
        if (differential)
        {
            // Five bits for the first half and a signed difference of three bits for the second.
            // 0x87 holds 16 and 7, which stands for -1, so the halves get 16 and 15, widened to
            // 132 and 123. The mask keeps the sum within five bits.
            int first = byte >> 3;
            int second = (first + ((byte & 7) ^ 4) - 4) & 31;
            base[0][i] = first << 3 | first >> 2;
            base[1][i] = second << 3 | second >> 2;
        }
        else
        {
            base[0][i] = (byte >> 4) * 17;
            base[1][i] = (byte & 15) * 17;
        }
    }
    const int* rows[2] = {steps[block[3] >> 5], steps[block[3] >> 2 & 7]};
    const int signs = block[4] << 8 | block[5];
    const int sizes = block[6] << 8 | block[7];
    for (int x = 0; x < 4; ++x)
        for (int y = 0; y < 4; ++y)
        {
            // The bits run down the columns: x = 1, y = 2 is bit 6. In sizes a set bit picks the
            // larger step of the row, in signs it makes the step negative.
            int bit = x * 4 + y;
            int half = (stacked ? y : x) >= 2;
            int change = rows[half][sizes >> bit & 1];
            if (signs >> bit & 1)
                change = -change;
            for (int i = 0; i < 3; ++i)
                pixels[y][x][i] = static_cast<uint8_t>(std::clamp(base[half][i] + change, 0, 255));
        }
}
} // namespace

// Does nothing for other formats, so a second call is harmless. The data must hold 8 bytes for
// each block, including those cut by the edge, as readPkm ensures.
void PictureFile::Plane::decode()
{
    if (format != Format::etc1)
        return;
    std::vector<uint8_t> decoded(size_t(width) * height * 3);
    const uint8_t* block = data.data();
    for (int top = 0; top < height; top += 4)
        for (int left = 0; left < width; left += 4, block += 8)
        {
            uint8_t pixels[4][4][3];
            decodeBlock(block, pixels);
            // Blocks at the right and lower edges stick out: at a width of 10 the third one
            // supplies only 2 columns.
            int columns = std::min(4, width - left);
            for (int y = 0; y < std::min(4, height - top); ++y)
                memcpy(&decoded[(size_t(top + y) * width + left) * 3], pixels[y], size_t(columns) * 3);
        }
    data = std::move(decoded);
    format = Format::rgb;
}

/** Whether a block of an alpha picture lets nothing show through. */
static bool isWhite(const uint8_t* block)
{
    // A quick refusal before the costly decoding. Below 0x48 the first half's base is at most 68,
    // or 66 in differential mode, so even the step of 183 stops at 251. Passing this test proves
    // nothing yet.
    constexpr int reachesWhite = 0x48; // by the largest step, 183
    if (block[0] < reachesWhite)
        return false;
    uint8_t pixels[4][4][3];
    decodeBlock(block, pixels);
    // The first channel alone counts as the alpha.
    for (const auto& row : pixels)
        for (const auto& pixel : row)
            if (pixel[0] != 255)
                return false;
    return true;
}

// Keeps one flag per square, row by row, true unless alpha says otherwise. Has to run before the
// alpha plane is decoded, as it reads that plane as blocks of 8 bytes.
void PictureFile::findOpaqueSquares()
{
    const size_t squares = blocksOf(colors.width, colors.height);
    opaqueSquares.assign(squares, true);
    if (alpha.width)
    {
        for (size_t i = 0; i < std::min(squares, alpha.data.size() / 8); ++i)
            opaqueSquares[i] = isWhite(&alpha.data[i * 8]);
        return;
    }
    if (colors.format != Format::rgba)
        return;
    const int across = (colors.width + 3) / 4;
    for (size_t i = 0; i < squares; ++i)
    {
        // At a width of 10 there are 3 squares across, so square 4 starts at column 4, row 4. The
        // loops below stop at the picture's edge and at the first pixel that isn't opaque.
        const int left = static_cast<int>(i) % across * 4;
        const int top = static_cast<int>(i) / across * 4;
        bool isOpaque = true;
        for (int y = top; isOpaque && y < std::min(top + 4, colors.height); ++y)
            for (int x = left; isOpaque && x < std::min(left + 4, colors.width); ++x)
                isOpaque = colors.data[(size_t(y) * colors.width + x) * 4 + 3] == 255;
        opaqueSquares[i] = isOpaque;
    }
}

bool PictureFile::look(const std::string& path)
{
    *this = {};
    if (readSize(path, colors))
    {
        // "a.pkm" is paired with "a_alpha.pkm". If that file exists but its size can't be read,
        // control falls through to load, which judges both files in full.
        const std::string alphaPath = path.substr(0, path.size() - 4) + "_alpha.pkm";
        if (!path.ends_with(".pkm") || !CCFileUtils::shared()->isFileExist(alphaPath) ||
            readSize(alphaPath, alpha))
            return true;
    }
    if (path.ends_with(".pvr.ccz") && readSizeOfPackedPvr(path, colors))
        return isPVR = true;
    // Also the way for JPEG and TIFF, whose size isn't looked up above; for these the pixels are
    // in memory after look.
    return load(path);
}

bool PictureFile::load(const std::string& path)
{
    *this = {};
    CCFileUtils* files = CCFileUtils::shared();
    std::string content;
    if (!files->readFile(path, content))
        return false;

    bool read = false;
    if (path.ends_with(".pkm"))
    {
        read = readPkm(content, colors);
        std::string alphaPath = path.substr(0, path.size() - 4) + "_alpha.pkm";
        // The buffer can be reused because readPkm copied the colours out of it. A missing alpha
        // file is fine, but a broken one fails the whole picture.
        if (read && files->isFileExist(alphaPath))
            read = files->readFile(alphaPath, content) && readPkm(content, alpha);
    }
    else if (path.ends_with(".pvr.ccz"))
    {
        isPVR = true;
        read = readPackedPvr(content, colors);
    }
    else
    {
        Decoder image;
        read = image.initWithData(content.data(), content.size());
        colors = image.take();
    }
    if (read)
    {
        findOpaqueSquares();
        return true;
    }
    LOG_WARN("no picture in the file \"%s\"", path.c_str());
    *this = {};
    return false;
}
