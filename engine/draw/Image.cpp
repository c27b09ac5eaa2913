/*
 * Turns PNG, JPEG or TIFF bytes, or raw pixels, into rows of 8-bit channels without padding, and
 * writes such rows back as PNG. The leading bytes choose a decoder, which fills a local Pixels:
 * allocate judges the size that the header claims, then the library unpacks into the buffer. Each
 * library reports trouble in its own way (a message, a jump, a callback), and each decoder turns
 * that into false plus a text in Pixels::error. The members are replaced only after success, so a
 * failed load leaves the earlier picture as it was.
 */
#include "engine/draw/Image.h"

#include "engine/base/Log.h"
#include "engine/files/CCFileUtils.h"

#include <csetjmp>
#include <jerror.h>
#include <jpeglib.h>
#include <png.h>
#include <string_view>
#include <tiffio.h>

namespace
{
struct Pixels
{
    std::vector<unsigned char> bytes;
    int width = 0;
    int height = 0;
    bool hasAlpha = false;
    std::string error;

    /** Called with what a header claims, before any memory is taken for it. */
    bool allocate(uint64_t w, uint64_t h, bool alpha)
    {
        // The sides are tested before the product, so w * h can't overflow. 8192 x 4096 is exactly
        // 32 << 20 pixels and passes; 8192 x 4097 is refused although both sides are short enough.
        constexpr uint64_t longestSide = 16384;
        constexpr uint64_t mostPixels = 32 << 20;
        if (w == 0 || h == 0 || w > longestSide || h > longestSide || w * h > mostPixels)
        {
            error = "size " + std::to_string(w) + " x " + std::to_string(h);
            return false;
        }
        width = static_cast<int>(w);
        height = static_cast<int>(h);
        hasAlpha = alpha;
        bytes.resize(w * h * (alpha ? 4 : 3));
        return true;
    }
};

// Reads in two steps, so that allocate can judge the size between the header and the pixels.
bool decodePng(std::string_view data, Pixels& pixels)
{
    png_image png = {};
    png.version = PNG_IMAGE_VERSION;
    bool decoded = png_image_begin_read_from_memory(&png, data.data(), data.size()) &&
                   pixels.allocate(png.width, png.height, png.format & PNG_FORMAT_FLAG_ALPHA);
    if (decoded)
    {
        // Asking for plain 8-bit RGB or RGBA makes the library convert palettes, greys and 16-bit
        // channels, so its output fits the 3 or 4 bytes per pixel that allocate reserved.
        png.format = pixels.hasAlpha ? PNG_FORMAT_RGBA : PNG_FORMAT_RGB;
        decoded = png_image_finish_read(&png, nullptr, pixels.bytes.data(), 0, nullptr);
    }
    // A size refused by allocate has already left its own text, which must not be replaced.
    if (*png.message && pixels.error.empty())
        pixels.error = png.message;
    // After a refused size the finishing step never ran, so what the first step holds is released
    // here.
    png_image_free(&png);
    return decoded;
}

struct JpegErrors : jpeg_error_mgr
{
    jmp_buf leave;
    char text[JMSG_LENGTH_MAX] = "";
};

// Must not return, as the library can't go on after an error. The message is formatted first,
// while the decoder's state still exists; the cast works because decodeJpeg sets err to a
// JpegErrors.
void leaveJpeg(j_common_ptr jpeg)
{
    auto* errors = static_cast<JpegErrors*>(jpeg->err);
    errors->format_message(jpeg, errors->text);
    longjmp(errors->leave, 1);
}

// Takes the place of the library's own printing: trace messages and other warnings are dropped,
// and only a premature end of the data becomes an error.
void warnJpeg(j_common_ptr jpeg, int level)
{
    // The library would fill up a cut-off picture with grey.
    if (level < 0 && jpeg->err->msg_code == JWRN_JPEG_EOF)
        leaveJpeg(jpeg);
}

bool decodeJpeg(std::string_view data, Pixels& pixels)
{
    jpeg_decompress_struct jpeg = {};
    JpegErrors errors;
    jpeg.err = jpeg_std_error(&errors);
    errors.error_exit = leaveJpeg;
    errors.emit_message = warnJpeg;
    // No object with a destructor may be made below, as the jump would skip it.
    if (setjmp(errors.leave))
    {
        // Reached by the jump from whichever library call failed. The struct was zeroed before, so
        // destroying it is harmless even when its creation failed.
        jpeg_destroy_decompress(&jpeg);
        pixels.error = errors.text;
        return false;
    }
    jpeg_create_decompress(&jpeg);
    jpeg_mem_src(&jpeg, reinterpret_cast<const unsigned char*>(data.data()), data.size());
    jpeg_read_header(&jpeg, TRUE);
    // Has to follow jpeg_read_header, which sets a default from the file. Grey pictures are
    // widened to three channels; a colour space that the library can't turn into RGB ends in
    // leaveJpeg.
    jpeg.out_color_space = JCS_RGB;
    bool decoded = pixels.allocate(jpeg.image_width, jpeg.image_height, false);
    if (decoded)
    {
        jpeg_start_decompress(&jpeg);
        while (jpeg.output_scanline < jpeg.output_height)
        {
            // jpeg_read_scanlines advances output_scanline, which both moves this pointer on and
            // ends the loop.
            JSAMPROW row = pixels.bytes.data() + size_t(jpeg.output_scanline) * jpeg.output_width * 3;
            jpeg_read_scanlines(&jpeg, &row, 1);
        }
        jpeg_finish_decompress(&jpeg);
    }
    jpeg_destroy_decompress(&jpeg);
    return decoded;
}

// Lets the TIFF library read from memory as if from a file. The bytes stay the caller's, so
// closing frees nothing and writing yields 0.
struct TiffSource
{
    std::string_view data;
    toff_t place = 0;
    std::string error;

    static TiffSource& of(thandle_t handle) { return *static_cast<TiffSource*>(handle); }

    static tmsize_t read(thandle_t handle, void* buffer, tmsize_t size)
    {
        TiffSource& source = of(handle);
        // A seek may go past the end. Without this test string_view::copy would throw there; with
        // it the library sees the end of the file. Near the end, copy shortens the count by
        // itself.
        if (size <= 0 || source.place >= source.data.size())
            return 0;
        size_t count = source.data.copy(static_cast<char*>(buffer), size, source.place);
        source.place += count;
        return static_cast<tmsize_t>(count);
    }
    static tmsize_t write(thandle_t, void*, tmsize_t) { return 0; }
    static toff_t seek(thandle_t handle, toff_t offset, int from)
    {
        TiffSource& source = of(handle);
        return source.place = offset + (from == SEEK_CUR   ? source.place
                                        : from == SEEK_END ? source.data.size()
                                                           : 0);
    }
    static int close(thandle_t) { return 0; }
    static toff_t size(thandle_t handle) { return of(handle).data.size(); }

    static int keepError(TIFF*, void* source, const char*, const char* format, va_list arguments)
    {
        // Longer messages are cut to fit. A later error replaces an earlier one, and returning 1
        // keeps the library's global handler from being called as well.
        char text[200];
        vsnprintf(text, sizeof text, format, arguments);
        static_cast<TiffSource*>(source)->error = text;
        return 1;
    }
    static int ignoreWarning(TIFF*, void*, const char*, const char*, va_list) { return 1; }
};

bool decodeTiff(std::string_view data, Pixels& pixels)
{
    TiffSource source;
    source.data = data;
    TIFFOpenOptions* options = TIFFOpenOptionsAlloc();
    // Bounds any single allocation by the library to 256 MiB, whatever a damaged file claims.
    TIFFOpenOptionsSetMaxSingleMemAlloc(options, 256 << 20);
    // The handlers belong to this one open file rather than to the whole process, so decoders on
    // several threads don't mix up their messages.
    TIFFOpenOptionsSetErrorHandlerExtR(options, TiffSource::keepError, &source);
    TIFFOpenOptionsSetWarningHandlerExtR(options, TiffSource::ignoreWarning, nullptr);
    // "m": read through the functions, not through a mapping.
    TIFF* tiff =
        TIFFClientOpenExt("picture", "rm", &source, TiffSource::read, TiffSource::write, TiffSource::seek,
                          TiffSource::close, TiffSource::size, nullptr, nullptr, options);
    TIFFOpenOptionsFree(options);
    bool decoded = false;
    if (tiff)
    {
        // A missing tag leaves its 0, which allocate refuses.
        uint32_t width = 0;
        uint32_t height = 0;
        TIFFGetField(tiff, TIFFTAG_IMAGEWIDTH, &width);
        TIFFGetField(tiff, TIFFTAG_IMAGELENGTH, &height);
        uint16_t extras = 0;
        uint16_t* kinds = nullptr;
        TIFFGetFieldDefaulted(tiff, TIFFTAG_EXTRASAMPLES, &extras, &kinds);
        if (pixels.allocate(width, height, extras > 0))
        {
            std::vector<uint32_t> raster(size_t(width) * height);
            const int stopOnError = 1;
            // The library's usual order starts at the bottom row; the orientation given here
            // yields rows from the top, as Image keeps them.
            decoded = TIFFReadRGBAImageOriented(tiff, width, height, raster.data(), ORIENTATION_TOPLEFT,
                                                stopOnError);
            unsigned char* to = pixels.bytes.data();
            for (uint32_t pixel : raster)
            {
                // Undoes that multiplication with rounding: a channel of 64 under alpha 128
                // becomes (64 * 255 + 64) / 128 = 128. The cap at 255 catches channels greater
                // than their alpha, and alpha 0 is left out to avoid a division by zero.
                uint32_t rgb[] = {TIFFGetR(pixel), TIFFGetG(pixel), TIFFGetB(pixel)};
                uint32_t alpha = TIFFGetA(pixel);
                // The library multiplies colours by their alpha.
                for (uint32_t channel : rgb)
                    *to++ = static_cast<unsigned char>(
                        pixels.hasAlpha && alpha > 0 ? std::min(255u, (channel * 255 + alpha / 2) / alpha)
                                                     : channel);
                if (pixels.hasAlpha)
                    *to++ = static_cast<unsigned char>(alpha);
            }
        }
        TIFFClose(tiff);
    }
    if (!decoded && pixels.error.empty())
        pixels.error = source.error;
    return decoded;
}
} // namespace

bool Image::initWithFile(const std::string& path)
{
    std::string content;
    if (!CCFileUtils::shared()->readFile(path, content))
        return false;
    if (initWithData(content.data(), content.size()))
        return true;
    // For damaged content this is the second log line: initWithData gives the reason, this one the
    // path.
    LOG_WARN("no picture in the file \"%s\"", path.c_str());
    return false;
}

bool Image::initWithData(const void* data, size_t length)
{
    using namespace std::literals;
    // Null data becomes an empty view, which matches no signature and fails like any unknown
    // format.
    std::string_view bytes(static_cast<const char*>(data), data ? length : 0);
    Pixels pixels;
    bool decoded = false;
    if (bytes.starts_with("\x89PNG\r\n\x1a\n"sv))
        decoded = decodePng(bytes, pixels);
    else if (bytes.starts_with("\xff\xd8"sv))
        decoded = decodeJpeg(bytes, pixels);
    else if (bytes.starts_with("II"sv) || bytes.starts_with("MM"sv))
        decoded = decodeTiff(bytes, pixels);
    else
        pixels.error = "neither PNG, JPEG nor TIFF";
    if (!decoded)
    {
        LOG_WARN("can't decode a picture of %zu bytes: %s", length, pixels.error.c_str());
        return false;
    }
    m_pixels = std::move(pixels.bytes);
    m_width = pixels.width;
    m_height = pixels.height;
    m_hasAlpha = pixels.hasAlpha;
    return true;
}

bool Image::initWithPixels(const void* data, int width, int height, bool hasAlpha)
{
    Pixels pixels;
    // The signs are tested before allocate, whose unsigned parameters would turn a negative side
    // into a huge one. The caller's buffer must hold width * height * 3 or 4 bytes, without
    // padding between rows.
    if (!data || width <= 0 || height <= 0 || !pixels.allocate(width, height, hasAlpha))
        return false;
    memcpy(pixels.bytes.data(), data, pixels.bytes.size());
    m_pixels = std::move(pixels.bytes);
    m_width = width;
    m_height = height;
    m_hasAlpha = hasAlpha;
    return true;
}

bool Image::saveToFile(const std::string& path, bool withAlpha) const
{
    if (m_pixels.empty())
    {
        LOG_WARN("no picture to save as \"%s\"", path.c_str());
        return false;
    }
    std::vector<unsigned char> opaque;
    if (m_hasAlpha && !withAlpha)
    {
        // Drops every fourth byte. The colours are copied unchanged, not blended with a
        // background, so hidden colours of transparent pixels become visible.
        opaque.reserve(m_pixels.size() / 4 * 3);
        for (size_t i = 0; i < m_pixels.size(); i += 4)
            opaque.insert(opaque.end(), &m_pixels[i], &m_pixels[i] + 3);
    }

    png_image png = {};
    png.version = PNG_IMAGE_VERSION;
    png.width = m_width;
    png.height = m_height;
    png.format = m_hasAlpha && withAlpha ? PNG_FORMAT_RGBA : PNG_FORMAT_RGB;
    // An upper bound for the encoded size. The write call replaces it with the true length, so
    // only that part of the buffer goes to the file.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(png);
    std::string file(size, 0);
    const auto& pixels = opaque.empty() ? m_pixels : opaque;
    if (!png_image_write_to_memory(&png, file.data(), &size, 0, pixels.data(), 0, nullptr))
    {
        LOG_ERROR("can't save a picture as \"%s\": %s", path.c_str(), png.message);
        return false;
    }
    return CCFileUtils::writeFile(path, {file.data(), size});
}
