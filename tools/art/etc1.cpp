// etc1 PICTURE.png OUT: writes OUT.pkm with the colours and OUT_alpha.pkm with what shows through, in blocks
// of 4 x 4 pixels that the telephone's GL takes as they are: a quarter of the memory.
#include <png.h>

#include <algorithm>
#include <climits>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <cstring>
#include <string>
#include <vector>

namespace
{
// The decoder has the same table, so a block stores just the number of the row, 0 to 7, in three
// bits; neither the values nor their order may change.
constexpr int steps[8][2] = {{2, 8}, {5, 17}, {9, 29}, {13, 42}, {18, 60}, {24, 80}, {33, 106}, {47, 183}};
// Factors for the squared errors: being off by 10 costs 300 in red, 600 in green and 100 in blue.
constexpr int eye[3] = {3, 6, 1}; // how much it sees of red, green and blue

/** A quarter turn lies between the two ways in which a block is halved. */
struct Pixel
{
    int color[3];
    // Counts in the mean and in the error; 0 takes the pixel out of both.
    int weight;
};

/** One half of a block: a colour whose brightness varies by one row of the steps. */
struct Half
{
    // Digits of 4 or 5 bits as the block stores them, not yet widened to 0 to 255.
    int base[3];
    int row = 0;
    // Column by column, the order in which encode() fills a half and write() reads it.
    int choice[8]; // 0 to 3: the smaller and the larger step up, then down
    long error = LONG_MAX;
};

// Repeats the high bits in the low ones, so that the largest digit becomes exactly 255: with 4
// bits 9 gives 153, with 5 bits 12 gives 96 | 3 = 99.
int full(int value, int bits)
{
    return bits == 4 ? value * 17 : value << 3 | value >> 2;
}

/** With its colour at those digits of so many bits. */
Half tryBase(const Pixel* pixels, const int (&digits)[3], int bits)
{
    Half best;
    for (int row = 0; row < 8; ++row)
    {
        Half half;
        std::copy_n(digits, 3, half.base);
        half.row = row;
        half.error = 0;
        // Stops as soon as the row can't beat the best one. The choices not yet filled don't
        // matter then, since such a half isn't copied to best.
        for (int i = 0; i < 8 && half.error < best.error; ++i)
        {
            long least = LONG_MAX;
            for (int choice = 0; choice < 4; ++choice)
            {
                // In row 2 the choices 0 to 3 mean +9, +29, -9 and -29.
                const int change = choice < 2 ? steps[row][choice] : -steps[row][choice - 2];
                long error = 0;
                for (int c = 0; c < 3; ++c)
                {
                    // Clamped as the decoder does it, so the error is that of the colour really
                    // shown.
                    const int off = std::clamp(full(digits[c], bits) + change, 0, 255) - pixels[i].color[c];
                    error += long(eye[c]) * off * off;
                }
                if (error < least)
                {
                    least = error;
                    half.choice[i] = choice;
                }
            }
            half.error += least * pixels[i].weight;
        }
        if (half.error < best.error)
            best = half;
    }
    return best;
}

/** The best halves about the mean colour, a little darker and lighter too. */
void tryBases(const Pixel* pixels, int bits, bool isGray, std::vector<Half>& found)
{
    long sum[3] = {};
    long weight = 0;
    for (int i = 0; i < 8; ++i)
    {
        for (int c = 0; c < 3; ++c)
            sum[c] += long(pixels[i].color[c]) * pixels[i].weight;
        weight += pixels[i].weight;
    }
    const int top = (1 << bits) - 1;
    found.clear();
    // What shows through has hard edges, whose middle is no good guide.
    for (int shift = isGray ? -top : -1; shift <= (isGray ? top : 1); ++shift)
    {
        int digits[3];
        for (int c = 0; c < 3; ++c)
        {
            // A half without any weight would divide by zero; its mean is taken as black.
            const double mean = weight ? double(sum[c]) / weight : 0;
            // A mean of 100 with 5 bits is 12.16, so 12, and the shifts try 11, 12 and 13.
            digits[c] = static_cast<int>(std::lround(mean * top / 255)) + shift;
        }
        // The three digits of a gray are equal, so one test is enough. Skipping instead of
        // clamping tries each digit from 0 to top just once.
        if (isGray && (digits[0] < 0 || digits[0] > top))
            continue;
        for (int& digit : digits)
            digit = std::clamp(digit, 0, top);
        found.push_back(tryBase(pixels, digits, bits));
    }
}

// In the differential form second - first must lie in -4 to 3 for each channel, which encode()
// checks: 12 and 10 give 12 << 3 | 6 = 102. Otherwise both have 4 bits: 9 and 4 give 148.
void write(const Half (&halves)[2], bool differential, bool stacked, uint8_t* block)
{
    for (int c = 0; c < 3; ++c)
    {
        const int first = halves[0].base[c];
        const int second = halves[1].base[c];
        block[c] =
            static_cast<uint8_t>(differential ? first << 3 | ((second - first) & 7) : first << 4 | second);
    }
    block[3] = static_cast<uint8_t>(halves[0].row << 5 | halves[1].row << 2 | (differential ? 2 : 0) |
                                    (stacked ? 1 : 0));
    int signs = 0;
    int sizes = 0;
    // Pixels taken so far from each half. x has to stay the outer loop, as in encode(), or the
    // choices would go to other pixels.
    int next[2] = {};
    for (int x = 0; x < 4; ++x)
        for (int y = 0; y < 4; ++y)
        {
            const int half = (stacked ? y : x) >= 2;
            const int choice = halves[half].choice[next[half]++];
            // The pixel in column 2, row 1 has bit 9 in both words; choice 3, the larger step
            // down, sets both.
            signs |= (choice >> 1) << (x * 4 + y);
            sizes |= (choice & 1) << (x * 4 + y);
        }
    block[4] = static_cast<uint8_t>(signs >> 8);
    block[5] = static_cast<uint8_t>(signs);
    block[6] = static_cast<uint8_t>(sizes >> 8);
    block[7] = static_cast<uint8_t>(sizes);
}

void encode(const Pixel (&pixels)[4][4], bool isGray, uint8_t* block)
{
    // write() replaces the block at each improvement, so the last one written is the best. The
    // form with 4 bits takes any pair of colours, so something is always written.
    long least = LONG_MAX;
    std::vector<Half> found[2];
    for (const bool stacked : {false, true})
    {
        Pixel halves[2][8];
        int next[2] = {};
        for (int x = 0; x < 4; ++x)
            for (int y = 0; y < 4; ++y)
            {
                const int half = (stacked ? y : x) >= 2;
                halves[half][next[half]++] = pixels[y][x];
            }
        for (const bool differential : {true, false})
        {
            for (int half = 0; half < 2; ++half)
                tryBases(halves[half], differential ? 5 : 4, isGray, found[half]);
            for (const Half& first : found[0])
                for (const Half& second : found[1])
                {
                    bool fits = first.error + second.error < least;
                    for (int c = 0; c < 3 && differential; ++c)
                        fits = fits && second.base[c] - first.base[c] >= -4 &&
                               second.base[c] - first.base[c] <= 3;
                    if (!fits)
                        continue;
                    least = first.error + second.error;
                    write({first, second}, differential, stacked, block);
                }
        }
    }
}

bool save(const std::string& path, const std::vector<uint8_t>& rgba, int width, int height, bool isAlpha)
{
    // Rounds up to whole blocks: a width of 130 needs 33 of them, so 132 pixels.
    const int across = (width + 3) / 4;
    const int down = (height + 3) / 4;
    // The length is given because the text ends in zero bytes.
    std::string file("PKM 10\0\0", 8);
    // 16 bits each, high byte first: 320 becomes 1, 64.
    for (const int number : {across * 4, down * 4, width, height})
    {
        file += static_cast<char>(number >> 8);
        file += static_cast<char>(number);
    }
    std::vector<uint8_t> blocks(size_t(across) * down * 8);
    for (int i = 0; i < across * down; ++i)
    {
        Pixel pixels[4][4];
        bool isEmpty = true;
        bool isFull = true;
        for (int y = 0; y < 4; ++y)
            for (int x = 0; x < 4; ++x)
            {
                // Beyond the edge the last column and row repeat: at a width of 130 the last block
                // takes the columns 128, 129, 129 and 129.
                const int left = std::min(i % across * 4 + x, width - 1);
                const int top = std::min(i / across * 4 + y, height - 1);
                const uint8_t* from = &rgba[(size_t(top) * width + left) * 4];
                const int alpha = from[3];
                isEmpty = isEmpty && alpha == 0;
                isFull = isFull && alpha == 255;
                if (isAlpha)
                    pixels[y][x] = {{alpha, alpha, alpha}, 1};
                else
                    pixels[y][x] = {{from[0], from[1], from[2]}, alpha ? alpha + 16 : 0};
            }
        uint8_t* block = &blocks[size_t(i) * 8];
        if (isEmpty)
            memcpy(block, "\0\0\0\0\xff\xff\0\0", 8); // black, and a step down
        else if (isAlpha && isFull)
            memcpy(block, "\xff\xff\xff\0\0\0\0\0", 8); // white, and a step up
        else
            encode(pixels, isAlpha, block);
    }
    FILE* out = fopen(path.c_str(), "wb");
    bool written = out && fwrite(file.data(), 1, file.size(), out) == file.size() &&
                   fwrite(blocks.data(), 1, blocks.size(), out) == blocks.size();
    // fclose() stands before written so that a failed write closes the file too. It can fail
    // itself when it writes out what is still buffered.
    written = out && fclose(out) == 0 && written;
    return written;
}
} // namespace

int main(int argc, char** argv)
{
    png_image png = {};
    png.version = PNG_IMAGE_VERSION;
    if (argc != 3 || !png_image_begin_read_from_file(&png, argv[1]))
    {
        fprintf(stderr, "usage: etc1 PICTURE.png OUT\n");
        return 2;
    }
    // Has to be set before PNG_IMAGE_SIZE, which depends on it.
    png.format = PNG_FORMAT_RGBA;
    std::vector<uint8_t> pixels(PNG_IMAGE_SIZE(png));
    const int width = static_cast<int>(png.width);
    const int height = static_cast<int>(png.height);
    const std::string out = argv[2];
    // A row stride of 0 means rows without gaps, as save() expects. Each step runs only if the one
    // before succeeded.
    const bool written = png_image_finish_read(&png, nullptr, pixels.data(), 0, nullptr) &&
                         save(out + ".pkm", pixels, width, height, false) &&
                         save(out + "_alpha.pkm", pixels, width, height, true);
    if (!written)
        fprintf(stderr, "etc1: %s can't be packed: %s\n", argv[1], png.message);
    return written ? 0 : 1;
}
