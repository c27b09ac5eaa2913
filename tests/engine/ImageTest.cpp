/*
 * These tests push small pictures through the engine's decoders and caches and compare what comes
 * back byte by byte. The helpers at the top produce the input: a PNG written by Image itself, a
 * JPEG and a TIFF made with libjpeg and libtiff, and PKM and PVR files put together by hand. The
 * Image tests read those from disk or memory, then feed in cut and altered copies. The last group
 * builds two sprite sheets on disk and follows their frames and textures through the shared
 * caches, which outlive each test and so have to be emptied after it.
 */
#include "engine/draw/Image.h"
#include "engine/base/GLThread.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/PictureFile.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/draw/Texture.h"
#include "engine/draw/TextureCache.h"
#include "engine/files/CCFileUtils.h"

#include <gmock/gmock.h>

#include <chrono>
#include <filesystem>
#include <jpeglib.h>
#include <random>
#include <thread>
#include <tiffio.h>
#include <zlib.h>

using testing::ElementsAre;

namespace
{
using Bytes = std::vector<unsigned char>;

// Two rows of three pixels.
const Bytes rgba = {255, 0,  0,  255, 0,  255, 0,  128, 0,  0,  255, 0,
                    10,  20, 30, 255, 40, 50,  60, 64,  70, 80, 90,  255};

// Names are appended straight to this path, so it has to end with a separator.
const std::string& folder()
{
    static const std::string path = CCFileUtils::shared()->getWritablePath();
    return path;
}

// The picture is stored without an extension, so a reader can go only by content. The file also
// stays in the folder, where Image tests open it again and the Sheets fixture copies it.
std::string png()
{
    Image image;
    image.initWithPixels(rgba.data(), 3, 2, true);
    image.saveToFile(folder() + "picture");
    return CCFileUtils::shared()->readFile(folder() + "picture");
}

std::string jpeg()
{
    jpeg_compress_struct jpeg = {};
    jpeg_error_mgr errors;
    // The standard error handler ends the process on a fatal error, so no result is checked below.
    jpeg.err = jpeg_std_error(&errors);
    jpeg_create_compress(&jpeg);
    unsigned char* bytes = nullptr;
    unsigned long length = 0;
    // Given a null buffer, libjpeg allocates one with malloc. The pointer and the length are final
    // only after jpeg_finish_compress, and the caller has to free the buffer, hence the copy into
    // a string first.
    jpeg_mem_dest(&jpeg, &bytes, &length);
    jpeg.image_width = jpeg.image_height = 20;
    jpeg.input_components = 3;
    jpeg.in_color_space = JCS_RGB;
    jpeg_set_defaults(&jpeg);
    jpeg_start_compress(&jpeg, TRUE);
    // 20 pixels of 3 bytes, all 200: an even grey that JPEG's losses hardly change. The same row
    // serves for all 20 lines.
    Bytes row(60, 200);
    // jpeg_write_scanlines advances next_scanline itself, so the loop has no step of its own.
    for (JSAMPROW start = row.data(); jpeg.next_scanline < 20;)
        jpeg_write_scanlines(&jpeg, &start, 1);
    jpeg_finish_compress(&jpeg);
    jpeg_destroy_compress(&jpeg);
    std::string text(bytes, bytes + length);
    free(bytes);
    return text;
}

std::string tiff()
{
    std::string path = folder() + "picture.tif";
    TIFF* tiff = TIFFOpen(path.c_str(), "w");
    TIFFSetField(tiff, TIFFTAG_IMAGEWIDTH, 3);
    TIFFSetField(tiff, TIFFTAG_IMAGELENGTH, 2);
    TIFFSetField(tiff, TIFFTAG_BITSPERSAMPLE, 8);
    TIFFSetField(tiff, TIFFTAG_SAMPLESPERPIXEL, 4);
    TIFFSetField(tiff, TIFFTAG_PHOTOMETRIC, PHOTOMETRIC_RGB);
    TIFFSetField(tiff, TIFFTAG_PLANARCONFIG, PLANARCONFIG_CONTIG);
    TIFFSetField(tiff, TIFFTAG_COMPRESSION, COMPRESSION_LZW);
    // Declares the fourth sample as alpha that is not multiplied into the colours, which is how
    // rgba holds it.
    uint16_t straight = EXTRASAMPLE_UNASSALPHA;
    TIFFSetField(tiff, TIFFTAG_EXTRASAMPLES, 1, &straight);
    // A row is 3 pixels of 4 bytes, so row 1 starts at byte 12. The cast is there because libtiff
    // takes a pointer to non-const data even for writing.
    for (unsigned row = 0; row < 2; ++row)
        TIFFWriteScanline(tiff, const_cast<unsigned char*>(rgba.data()) + row * 12, row);
    // Closing writes the directory that describes the picture; read any earlier, the file would be
    // incomplete.
    TIFFClose(tiff);
    return CCFileUtils::shared()->readFile(path);
}

TEST(Image, PngKeepsItsPixelsUnderAnyName)
{
    // Called for the file it leaves behind, which the next lines open by path.
    std::string file = png();
    Image image;
    ASSERT_TRUE(image.initWithFile(folder() + "picture"));
    EXPECT_TRUE(image.hasAlpha());
    EXPECT_EQ(Bytes(image.getData(), image.getData() + image.getDataLength()), rgba);

    // With false the alpha is dropped and not multiplied in: the second pixel (0, 255, 0, 128)
    // comes back as the three bytes 0, 255, 0.
    ASSERT_TRUE(image.saveToFile(folder() + "opaque", false));
    ASSERT_TRUE(image.initWithFile(folder() + "opaque"));
    EXPECT_EQ(image.getBytesPerPixel(), 3);
    EXPECT_THAT(Bytes(image.getData() + 3, image.getData() + 6), ElementsAre(0, 255, 0));
    // Missing folders are not created; the save reports failure.
    EXPECT_FALSE(image.saveToFile(folder() + "no/such/folder"));
}

TEST(Image, JpegAndTiffAreKnownByTheirBytes)
{
    Image image;
    std::string file = jpeg();
    ASSERT_TRUE(image.initWithData(file.data(), file.size()));
    // Checks both sides at once: 20 * 100 + 20.
    EXPECT_EQ(image.getWidth() * 100 + image.getHeight(), 2020);
    EXPECT_FALSE(image.hasAlpha());
    EXPECT_NEAR(image.getData()[0], 200, 2);

    file = tiff();
    ASSERT_TRUE(image.initWithData(file.data(), file.size()));
    ASSERT_EQ(image.getDataLength(), rgba.size());
    for (size_t i = 0; i < rgba.size(); ++i)
    {
        // i | 3 is the index of the alpha byte in the pixel that i belongs to. For i = 10, the
        // blue 255 of the third pixel, it is 11, where the alpha is 0, so that blue is expected to
        // come back as 0.
        bool invisible = rgba[i | 3] == 0;
        EXPECT_NEAR(image.getData()[i], invisible ? 0 : rgba[i], 2) << i;
    }

    // Nothing at all, two kinds of picture that are not read, and the bare opening bytes of a
    // TIFF, a JPEG and a PNG with nothing behind them.
    for (std::string other : {"", "GIF89a", "RIFF....WEBP", "II", "\xff\xd8", "\x89PNG\r\n\x1a\n"})
        EXPECT_FALSE(image.initWithData(other.data(), other.size())) << other;
    EXPECT_EQ(image.getWidth(), 3) << "a failure keeps the picture";
}

TEST(Image, HeadersThatPromiseTooMuchTakeNoMemory)
{
    // 2^31 - 1 pixels each way, with a sound checksum.
    std::string file = png();
    // In a PNG the width and height are big-endian numbers at bytes 16 and 20, after the 8-byte
    // signature and the length and name of the first chunk.
    file.replace(16, 8, "\x7f\xff\xff\xff\x7f\xff\xff\xff");
    // The checksum covers the chunk's name and its 13 bytes of data, 17 in all from byte 12. Left
    // as it was, it would get the file refused for the checksum and the size would never be
    // tested.
    auto sum = static_cast<uint32_t>(crc32(0, reinterpret_cast<const Bytef*>(&file[12]), 17));
    // Stored with the highest byte first: i = 0 takes the top 8 bits, i = 3 the lowest.
    for (int i = 0; i < 4; ++i)
        file[29 + i] = static_cast<char>(sum >> (24 - 8 * i));
    Image image;
    EXPECT_FALSE(image.initWithData(file.data(), file.size()));
    // 2^30 * 4 pixels are 2^32, which is 0 in 32 bits. A size computed that way would look small,
    // so the refusal has to come before rgba's 24 bytes are read.
    EXPECT_FALSE(image.initWithPixels(rgba.data(), 1 << 30, 4, true));
}

TEST(Image, DamagedPicturesAreHarmless)
{
    // A fixed seed gives the same damage in each run, so a failure can be repeated.
    std::mt19937 random(1);
    for (const std::string& file : {png(), jpeg(), tiff()})
    {
        // The lengths start at zero and stay below the whole file. The step grows with the file,
        // which keeps the number of cuts to about fifty at most.
        for (size_t length = 0; length < file.size(); length += 1 + file.size() / 50)
        {
            Image image;
            // A buffer of its own size shows any reading beyond its end.
            Bytes cut(file.begin(), file.begin() + length);
            // The result is left open, since a picture may still decode when only its tail is
            // gone. Returning without a bad access is what counts.
            image.initWithData(cut.data(), cut.size());
        }
        for (int i = 0; i < 100; ++i)
        {
            Image image;
            Bytes damaged(file.begin(), file.end());
            // Both changes may hit the same byte or put back the value that was there, so success
            // is as acceptable as failure.
            damaged[random() % damaged.size()] = static_cast<unsigned char>(random());
            damaged[random() % damaged.size()] = static_cast<unsigned char>(random());
            image.initWithData(damaged.data(), damaged.size());
        }
    }
}

// The block has to hold 8 bytes, because they are copied by count and may include zeros.
std::string pkm(const char* block)
{
    // The lengths are given because the header contains zero bytes. It tells of 4x4 stored pixels
    // of which 3x4 are the picture, so one block is enough and its last column is padding.
    return std::string("PKM 10\0\0\0\4\0\4\0\3\0\4", 16) + std::string(block, 8);
}

TEST(PictureFile, ReadsThePairOfColoursAndAlpha)
{
    // Left half (255, 0, 0), right half (0, 255, 0), each brightened by its row's steps.
    CCFileUtils::writeFile(folder() + "a.pkm", pkm("\xf0\x0f\0\x1c\0\2\1\0"));
    // Upper half grey 132, lower half three steps of 8 darker.
    CCFileUtils::writeFile(folder() + "a_alpha.pkm", pkm("\x85\x85\x85\3\0\0\0\0"));
    PictureFile file;
    // Only a.pkm is named; the alpha is found through the name a_alpha.pkm beside it.
    ASSERT_TRUE(file.load(folder() + "a.pkm"));
    EXPECT_EQ(file.colors.format, PictureFile::Format::etc1);
    // Loading leaves the blocks packed, and decode turns them into three bytes a pixel.
    file.colors.decode();
    file.alpha.decode();
    // The padding column is gone: 3 pixels of 3 bytes in each of 4 rows.
    ASSERT_EQ(file.colors.data.size(), 3u * 3 * 4);
    // The first 3 is the width and the second the bytes of a pixel. The end is reached by adding
    // to the start, since for the last pixel (2, 3) it lies just past the data, at 36.
    auto pixel = [&](const PictureFile::Plane& plane, int x, int y)
    { return Bytes(&plane.data[(y * 3 + x) * 3], &plane.data[(y * 3 + x) * 3] + 3); };
    // The left half's steps are 2 and 8 up or down, the right half's 47 and 183. So (255, 0, 0)
    // becomes (255, 2, 2) one step up and (253, 0, 0) one step down, each channel being held
    // within 0 to 255.
    EXPECT_THAT(pixel(file.colors, 0, 0), ElementsAre(255, 2, 2));
    EXPECT_THAT(pixel(file.colors, 0, 1), ElementsAre(253, 0, 0));
    EXPECT_THAT(pixel(file.colors, 2, 0), ElementsAre(183, 255, 183));
    EXPECT_THAT(pixel(file.colors, 2, 3), ElementsAre(47, 255, 47));
    // The upper grey is 16 in five bits, which widens to 132; the lower is 16 - 3 = 13, which
    // widens to 107. Both get a step of 2, giving 134 and 109.
    EXPECT_THAT(pixel(file.alpha, 0, 1), ElementsAre(134, 134, 134));
    EXPECT_THAT(pixel(file.alpha, 0, 2), ElementsAre(109, 109, 109));

    // 16 bytes of header and half a block. The failed load also has to clear the colours that the
    // load before it left in the same object.
    CCFileUtils::writeFile(folder() + "short.pkm", pkm("\xf0\x0f\0\x1c\0\2\1\0").substr(0, 20));
    EXPECT_FALSE(file.load(folder() + "short.pkm"));
    EXPECT_TRUE(file.colors.data.empty());
}

// Builds a picture one row high and packs header and pixels together as one zlib stream. The width
// is written as given, even where the pixels do not match it, which the refusal cases rely on.
std::string packedPvr(const std::string& channels, uint32_t width, const std::string& pixels)
{
    uint32_t rest[] = {0, 0, 1, width, 1, 1, 1, 1, 0};
    std::string pvr = std::string("PVR\3\2\0\0\0", 8) + channels +
                      std::string(reinterpret_cast<char*>(rest), sizeof rest) + pixels;
    std::string packed(compressBound(pvr.size()), 0);
    // Goes in as the room available and comes out as the bytes used, by which the result is
    // trimmed.
    uLongf length = packed.size();
    compress(reinterpret_cast<Bytef*>(packed.data()), &length, reinterpret_cast<const Bytef*>(pvr.data()),
             pvr.size());
    return packed.substr(0, length);
}

TEST(PictureFile, ReadsPackedPvrPixelsOfEachKind)
{
    // In the 4-bit case the bytes 34 12 are the number 0x1234, and each digit times 17 gives 17,
    // 34, 51, 68. In the 5-6-5 case 1f f8 is 0xf81f, full red and blue without green. Refused are
    // a row of two pixels with bytes for one, a width of 65536, another channel order and bytes
    // that are no zlib stream.
    struct
    {
        std::string packed;
        Bytes pixels; // empty: refused
    } cases[] = {
        {packedPvr("rgba\x08\x08\x08\x08", 1, "\1\2\3\4"), {1, 2, 3, 4}},
        {packedPvr(std::string("rgb\0\x08\x08\x08\0", 8), 1, "\1\2\3"), {1, 2, 3}},
        {packedPvr("rgba\4\4\4\4", 2, "\x34\x12\xf0\xff"), {17, 34, 51, 68, 255, 255, 255, 0}},
        {packedPvr(std::string("rgb\0\5\6\5\0", 8), 2, "\x1f\xf8\xe0\7"), {255, 0, 255, 0, 255, 0}},
        {packedPvr("rgba\x08\x08\x08\x08", 2, "\1\2\3\4"), {}},
        {packedPvr("rgba\x08\x08\x08\x08", 0x10000, "\1\2\3\4"), {}},
        {packedPvr("bgra\x08\x08\x08\x08", 1, "\1\2\3\4"), {}},
        {"not packed", {}},
    };
    for (const auto& [packed, pixels] : cases)
    {
        CCFileUtils::writeFile(folder() + "a.pvr.ccz", packed);
        PictureFile file;
        EXPECT_EQ(file.load(folder() + "a.pvr.ccz"), !pixels.empty());
        EXPECT_EQ(file.colors.data, pixels);
    }
    // The file still holds the last case here, the text that is not packed.
    EXPECT_FALSE(PictureFile().look(folder() + "a.pvr.ccz"));
    CCFileUtils::writeFile(folder() + "a.pvr.ccz", packedPvr("bgra\x08\x08\x08\x08", 1, "\1\2\3\4"));
    EXPECT_FALSE(PictureFile().look(folder() + "a.pvr.ccz")) << "its sheet would be there and show nothing";

    // 10000 pixels of 4 bytes. Random bytes hardly shrink, so the packed file stays long and its
    // header is only a small part of it.
    Bytes noise(40000); // which packs badly
    std::ranges::generate(noise, std::mt19937());
    CCFileUtils::writeFile(folder() + "a.pvr.ccz",
                           packedPvr("rgba\x08\x08\x08\x08", 10000, std::string(noise.begin(), noise.end())));
    PictureFile seen;
    EXPECT_TRUE(seen.look(folder() + "a.pvr.ccz"));
    EXPECT_TRUE(seen.isPVR);
    EXPECT_EQ(seen.colors.width, 10000);
    EXPECT_THAT(seen.colors.data, testing::IsEmpty()); // a worker reads them
}

// Two sheets, each with a frame under its own name and one called both.png. Their pictures are
// equal copies, so tests tell the sheets apart by the texture pointer.
class Sheets : public testing::Test
{
protected:
    // The picture has to be written before it is copied. copy_file throws when the target exists,
    // so the destructor has to delete both copies for the next test.
    Sheets()
    {
        png();
        for (std::string name : {"one", "two"})
        {
            std::filesystem::copy_file(folder() + "picture", folder() + name + ".png");
            CCFileUtils::writeFile(folder() + name + ".plist",
                                   "<plist><dict><key>frames</key><dict>" + frame("both.png") +
                                       frame(name + ".png") +
                                       "</dict><key>metadata</key><dict><key>textureFileName</key><string>" +
                                       name + ".png</string></dict></dict></plist>");
        }
    }
    // The caches are shared by the whole process; a sheet left in them would count as loaded in
    // the next test.
    ~Sheets() override
    {
        frames->removeSpriteFrames();
        textures->removeAllTextures();
        for (std::string name : {"one", "two"})
            std::filesystem::remove(folder() + name + ".png");
    }

    static std::string frame(const std::string& name)
    {
        return "<key>" + name +
               "</key><dict><key>rect</key><string>{{1,0},{1,2}}</string><key>rotated</key><true/>"
               "<key>offset</key><string>{-0.5,1}</string><key>sourceSize</key><string>{4,5}</string></"
               "dict>";
    }

    // Null when the name is unknown, so comparing two results also fails when just one of the
    // frames is gone.
    Texture* textureOf(const std::string& name) const
    {
        SpriteFrame* frame = frames->spriteFrameByName(name);
        return frame ? frame->getTexture() : nullptr;
    }

    AutoreleasePool pool;
    SpriteFrameCache* frames = SpriteFrameCache::shared();
    TextureCache* textures = TextureCache::shared();
    const std::string one = folder() + "one.plist";
    const std::string two = folder() + "two.plist";
};

TEST_F(Sheets, AreLoadedOnceAndTakenFromEverybody)
{
    frames->addSpriteFramesWithFile(one);
    SpriteFrame* first = frames->spriteFrameByName("one.png");
    ASSERT_TRUE(first);
    EXPECT_EQ(first->getRect(), Rect(1, 0, 1, 2));
    EXPECT_TRUE(first->isRotated());
    EXPECT_EQ(first->getOffset(), Point(-0.5f, 1));
    EXPECT_EQ(first->getOriginalSize(), Size(4, 5));
    // Adding a loaded sheet again keeps the frame objects, so a pointer taken before is still the
    // cached one.
    frames->addSpriteFramesWithFile(one);
    EXPECT_EQ(frames->spriteFrameByName("one.png"), first);

    // A name that two sheets share is there as long as one of them is.
    frames->addSpriteFramesWithFile(two);
    // The sheet added last owns the shared name, and removing it gives the name back to the
    // earlier one.
    EXPECT_EQ(textureOf("both.png"), textureOf("two.png"));
    frames->removeSpriteFramesFromFile(two);
    EXPECT_EQ(textureOf("both.png"), textureOf("one.png"));
    EXPECT_FALSE(frames->spriteFrameByName("two.png"));
    // This sheet is gone already. Removing it twice must not stop the first sheet from being
    // removed in full.
    frames->removeSpriteFramesFromFile(two);
    frames->removeSpriteFramesFromFile(one);
    EXPECT_FALSE(frames->isFileLoaded(one));
    EXPECT_FALSE(frames->spriteFrameByName("both.png"));

    frames->addSpriteFramesWithFile(folder() + "missing.plist");
    EXPECT_FALSE(frames->isFileLoaded(folder() + "missing.plist"));
}

TEST_F(Sheets, OfANewPackReplaceTheOldPacks)
{
    frames->addSpriteFramesWithFile(one);
    frames->removeSpriteFramesFromFile(one);
    // Same path, other content: nothing remembered from the first reading may be used now.
    CCFileUtils::writeFile(one, CCFileUtils::shared()->readFile(two));
    frames->addSpriteFramesWithFile(one);
    EXPECT_TRUE(frames->spriteFrameByName("two.png"));
    EXPECT_FALSE(frames->spriteFrameByName("one.png"));
}

TEST_F(Sheets, AddedFromADictionaryAreRemovedByTheirFile)
{
    Texture* texture = textures->addImage(folder() + "one.png");
    frames->addSpriteFramesWithDictionary(ValueDict::createWithFile(one), texture);
    // The dictionary does not say where it came from; this call supplies the path by which the
    // frames are removed below.
    frames->markFileLoaded(one);
    EXPECT_TRUE(frames->isFileLoaded(one));
    EXPECT_EQ(textureOf("one.png"), texture);
    // Drops the temporary references, so that from here the frames are what keeps the texture in
    // use. Once they are removed, the same call to removeUnusedTextures lets it go.
    pool.drain();
    textures->removeUnusedTextures();
    EXPECT_EQ(textures->textureForKey(folder() + "one.png"), texture);
    frames->removeSpriteFramesFromFile(one);
    EXPECT_FALSE(frames->spriteFrameByName("one.png"));
    textures->removeUnusedTextures();
    EXPECT_FALSE(textures->textureForKey(folder() + "one.png"));
}

// Notes each answer in the order of arrival, with null for a picture that could not be loaded.
class Loading : public RefObject
{
public:
    void onLoaded(RefObject* texture) { textures.push_back(texture); }

    std::vector<RefObject*> textures;
};

TEST_F(Sheets, TexturesLoadInTheBackgroundWithOneAnswerARequest)
{
    Loading loading;
    textures->addImageAsync(folder() + "missing.png", &loading, &Loading::onLoaded);
    textures->addImageAsync(folder() + "one.png", &loading, &Loading::onLoaded);
    // A second request while the first is under way still gets an answer of its own.
    textures->addImageAsync(folder() + "one.png", &loading, &Loading::onLoaded);
    EXPECT_TRUE(loading.textures.empty());
    // A limit, so that a lost answer fails the test instead of hanging it.
    auto end = std::chrono::steady_clock::now() + std::chrono::seconds(120);
    while (loading.textures.size() < 3 && std::chrono::steady_clock::now() < end)
    {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        // Answers are delivered on this thread from within drain; sleeping alone would never bring
        // one.
        GLThread::drain();
    }
    Texture* texture = textures->textureForKey(folder() + "one.png");
    ASSERT_TRUE(texture);
    EXPECT_EQ(texture->getPixelsWide(), 3);
    EXPECT_THAT(loading.textures, ElementsAre(nullptr, texture, texture));
    textures->addImageAsync(folder() + "one.png", &loading, &Loading::onLoaded);
    EXPECT_EQ(loading.textures.size(), 4u) << "at once when it is there";
}
} // namespace
