/*
 * Holds a picture's size, pixels and GL texture, and puts off the GL work until getName is called.
 * The init methods only store a plane and drop the old name; getName then fetches missing pixels,
 * uploads them, sends changed rows and sets the parameters, in that order. A non-empty path
 * decides how pixels live: those of a file are thrown away after the upload and read again by a
 * PictureLoad when the name is gone, while others stay in memory. All textures share one list of
 * running loads, from which getName drops those that nobody has asked for lately. An alpha texture
 * has no path of its own and gets its pixels through its owner.
 */
#include "engine/draw/Texture.h"

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Ref.h"
#include "engine/draw/GLContext.h"
#include "engine/draw/Image.h"
#include "engine/draw/PictureLoad.h"

#include <GLES2/gl2ext.h>

#include <algorithm>
#include <cmath>
#include <cstring>

static bool pvrIsPremultiplied = false;
static bool alwaysAwaited = false;

struct Texture::State
{
    std::string path;                  // "" when the pixels are kept
    std::shared_ptr<PictureLoad> load; // until its pixels are taken
    double wanted = 0;                 // when somebody last asked for them
    bool isDamaged = false;
    // Empty for a file's texture once it is uploaded, and for one made from null bytes.
    PictureFile::Plane pixels;
    int changedFrom = 0; // rows that the GL has as they were before
    int changedTo = 0;
    // One flag for each square of 4 x 4 pixels, row by row; empty when nothing is known.
    std::vector<bool> opaqueSquares;
    std::vector<std::pair<Rect, bool>> opaqueAnswers; // the same is asked in each frame
    size_t bytes = 0;                                 // in the GL
    int width = 0;
    int height = 0;
    Size contentSize;
    Ref<Texture> alpha;
    Texture* owner = nullptr; // of an alpha texture
    GLName name{[](GLuint texture) { glDeleteTextures(1, &texture); }};
    bool premultiplied = false;
    bool smooth = true;
    bool repeat = false;
    bool parametersDirty = true;

    /** Those with a load, the one wanted last at the end. It outlives all textures. */
    static inline std::vector<State*>& loading = *new std::vector<State*>;

    // The list holds plain pointers, so a state must leave it before it dies.
    ~State() { endLoad(); }
    void want();
    void endLoad();
    static void forgetUnseen();
    void take(PictureFile::Plane&& plane);
    void upload();
    void uploadChanges();
    void setParameters();
};

// Begins a load, or moves a running one to the end of the list. Either way the list stays in the
// order of the last wish, which lets forgetUnseen look at the front alone.
void Texture::State::want()
{
    if (load)
        std::erase(loading, this);
    else
        load = PictureLoad::begin(path);
    wanted = Clock::running();
    loading.push_back(this);
}

// Emptying the pointer first makes a second call do nothing. The path stays, so a later prepare
// can begin anew.
void Texture::State::endLoad()
{
    if (std::exchange(load, nullptr))
        std::erase(loading, this);
}

/** Many a sprite is made and then hidden or off the screen: its picture doesn't stay in memory for ever. */
void Texture::State::forgetUnseen()
{
    constexpr double patience = 5;
    constexpr double pause = 1; // nothing is drawn while a scene is made
    static double drawnSince = 0;
    static double lastDrawn = 0;
    // This leaves lastDrawn as it was, so the first call after the list was empty for a while also
    // counts as a pause.
    if (loading.empty())
        return;
    const double now = Clock::running();
    // A long gap between calls restarts the patience for all loads. A picture wanted at 10 s, with
    // the next call at 18 s after a pause, has drawnSince = 18 and is kept until 23 s; by its own
    // time alone it would be dropped at once, as 8 > 5.
    if (std::abs(now - std::exchange(lastDrawn, now)) > pause) // a clock moved by hand may start anew
        drawnSince = now;
    // Stops at the first load that is still being read, even if later ones are done. Each endLoad
    // takes the front off, so the loop moves on.
    while (!loading.empty() && loading.front()->load->isDone() &&
           now - std::max(drawnSince, loading.front()->wanted) > patience)
        loading.front()->endLoad();
}

// Makes the plane the whole picture. Dropping the name is what causes the next getName to upload
// it. The content size falls back to the pixel size, so a caller that wants another must set it
// afterwards.
void Texture::State::take(PictureFile::Plane&& plane)
{
    width = plane.width;
    height = plane.height;
    pixels = std::move(plane);
    contentSize = {static_cast<float>(width), static_cast<float>(height)};
    name.reset();
}

// Sends the rows from changedFrom up to, but without, changedTo out of the kept pixels. It needs a
// texture that already has its storage, so getName calls it after upload.
void Texture::State::uploadChanges()
{
    if (changedFrom >= changedTo)
        return;
    const GLenum format = pixels.format == PictureFile::Format::rgb ? GL_RGB : GL_RGBA;
    // Bytes in a row: 100 x 50 pixels of RGB are 15000 bytes, so 300 for each row.
    const size_t length = pixels.data.size() / static_cast<size_t>(height);
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, name.get());
    // Rows are packed without padding. With the GL's default of 4, a row of 5 RGB pixels would be
    // read as 16 bytes instead of 15 and the picture would be skewed.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, changedFrom, width, changedTo - changedFrom, format,
                    GL_UNSIGNED_BYTE, &pixels.data[changedFrom * length]);
    changedFrom = changedTo = 0;
}

// Needs a current context; without one the GL gives no string and the answer is false.
static bool knowsETC1()
{
    const auto* extensions = reinterpret_cast<const char*>(glGetString(GL_EXTENSIONS));
    return extensions && std::strstr(extensions, "GL_OES_compressed_ETC1_RGB8_texture");
}

void Texture::State::upload()
{
    GLuint made = 0;
    glGenTextures(1, &made);
    name.set(made);
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, made);
    // A new GL texture starts with default parameters, among them a filter that needs mipmaps.
    // None are made here, so it couldn't be sampled until setParameters has run.
    parametersDirty = true;
    // The upload below carries all rows, so none are left to send.
    changedFrom = changedTo = 0;
    // Without bytes the GL only reserves room, and an RGBA format gives that room an alpha
    // channel. It also fits the 4 bytes per pixel counted below: 256 x 256 make 262144.
    if (pixels.data.empty())
        pixels.format = PictureFile::Format::rgba;
    if (pixels.format == PictureFile::Format::etc1 && !knowsETC1())
        pixels.decode();
    // Counted after decode, so that it tells the size of what is really uploaded.
    bytes = pixels.data.empty() ? size_t(width) * height * 4 : pixels.data.size();
    if (pixels.format == PictureFile::Format::etc1)
    {
        glCompressedTexImage2D(GL_TEXTURE_2D, 0, GL_ETC1_RGB8_OES, width, height, 0,
                               static_cast<GLsizei>(pixels.data.size()), pixels.data.data());
        return;
    }
    // In GLES 2 the internal format must be the same as the format of the data, hence one value
    // for both.
    const GLenum format = pixels.format == PictureFile::Format::rgb ? GL_RGB : GL_RGBA;
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexImage2D(GL_TEXTURE_2D, 0, static_cast<GLint>(format), width, height, 0, format, GL_UNSIGNED_BYTE,
                 pixels.data.empty() ? nullptr : pixels.data.data());
}

void Texture::State::setParameters()
{
    const GLint filter = smooth ? GL_LINEAR : GL_NEAREST;
    // GLES 2 by itself repeats only textures whose sides are powers of two.
    const GLint wrap = repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, name.get());
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
    parametersDirty = false;
}

Texture::Texture() : m_state(std::make_unique<State>()) {}

// Others may still hold the alpha texture, and its pointer back to this one would dangle.
Texture::~Texture()
{
    if (m_state->alpha)
        m_state->alpha->m_state->owner = nullptr;
}

bool Texture::initWithFile(const std::string& path)
{
    PictureFile picture;
    return picture.look(path) && initWithPicture(std::move(picture), path);
}

// A picture without a width is refused before anything is changed, so the texture stays as it was.
bool Texture::initWithPicture(PictureFile&& picture, const std::string& path)
{
    if (!picture.colors.width)
        return false;
    m_state->path = path;
    // A load that still runs would bring the pixels of the former path.
    m_state->endLoad();
    // A file that failed isn't tried again by prepare; a new picture gets a new chance.
    m_state->isDamaged = false;
    m_state->opaqueSquares = std::move(picture.opaqueSquares);
    m_state->opaqueAnswers.clear();
    m_state->take(std::move(picture.colors));
    // The setting is read here once; changing it later doesn't touch textures that exist.
    m_state->premultiplied = picture.isPVR && pvrIsPremultiplied;
    if (picture.alpha.width)
    {
        // An alpha texture from an earlier picture is used again, so pointers to it remain good.
        if (!m_state->alpha)
        {
            m_state->alpha = makeRef<Texture>();
            m_state->alpha->m_state->owner = this;
        }
        m_state->alpha->m_state->take(std::move(picture.alpha));
    }
    return true;
}

// An image without data is refused here, since initWithData would take the null for an empty
// texture.
bool Texture::initWithImage(Image* image)
{
    return image && image->getData() &&
           initWithData(image->getData(), image->hasAlpha(), image->getWidth(), image->getHeight(),
                        Size(static_cast<float>(image->getWidth()), static_cast<float>(image->getHeight())));
}

bool Texture::initWithData(const void* pixels, bool hasAlpha, int width, int height, const Size& contentSize)
{
    if (width <= 0 || height <= 0)
    {
        LOG_WARN("a texture of %d x %d pixels cannot be made", width, height);
        return false;
    }
    const auto* bytes = static_cast<const uint8_t*>(pixels);
    PictureFile::Plane plane;
    plane.width = width;
    plane.height = height;
    plane.format = hasAlpha ? PictureFile::Format::rgba : PictureFile::Format::rgb;
    // Copies tightly packed rows, so the caller may free its bytes. The cast comes first to keep
    // the product from overflowing an int.
    if (bytes)
        plane.data.assign(bytes, bytes + static_cast<size_t>(width) * height * (hasAlpha ? 4 : 3));
    // The empty path marks these pixels as the only copy: they aren't dropped after the upload.
    m_state->path.clear();
    m_state->endLoad();
    // Without squares isOpaqueIn says false before it looks at older answers.
    m_state->opaqueSquares.clear();
    m_state->take(std::move(plane));
    // Must follow take, which sets the content size from the pixels.
    m_state->contentSize = contentSize;
    return true;
}

// Copies the rows and notes them for the next getName. Nothing happens for a picture from a file,
// for one made without bytes, or for an empty or outlying range.
void Texture::changeRows(const uint8_t* pixels, int from, int to)
{
    State& state = *m_state;
    if (!state.path.empty() || state.pixels.data.empty() || from < 0 || from >= to || to > state.height)
        return;
    const size_t length = state.pixels.data.size() / static_cast<size_t>(state.height);
    std::copy(pixels + from * length, pixels + to * length, &state.pixels.data[from * length]);
    // Two ranges grow into one that spans both: 10 to 20 and then 40 to 50 upload 10 to 50, and
    // the rows between are merely sent again. With nothing pending, changedFrom is 0 and mustn't
    // take part in the minimum.
    state.changedFrom = state.changedFrom < state.changedTo ? std::min(state.changedFrom, from) : from;
    state.changedTo = std::max(state.changedTo, to);
}

int Texture::getPixelsWide() const
{
    return m_state->width;
}

int Texture::getPixelsHigh() const
{
    return m_state->height;
}

const Size& Texture::getContentSize() const
{
    return m_state->contentSize;
}

bool Texture::hasPremultipliedAlpha() const
{
    return m_state->premultiplied;
}

void Texture::setPremultipliedAlpha(bool premultiplied)
{
    m_state->premultiplied = premultiplied;
}

Texture* Texture::getAlphaTexture() const
{
    return m_state->alpha;
}

const std::string& Texture::getFileName() const
{
    return m_state->path;
}

void Texture::setSmooth(bool smooth)
{
    m_state->smooth = smooth;
    m_state->parametersDirty = true;
}

void Texture::setRepeat(bool repeat)
{
    m_state->repeat = repeat;
    m_state->parametersDirty = true;
}

// Asks for a load only when the pixels are neither here nor in the GL. Calling it again while one
// runs renews the time of the wish and so keeps the load from being forgotten.
void Texture::prepare()
{
    State& state = *m_state;
    if (!state.path.empty() && !state.isDamaged && state.pixels.data.empty() && !state.name.get())
        state.want();
}

// Only blocks until the load is done; hasPixels moves the result into this texture.
void Texture::await()
{
    prepare();
    if (m_state->load)
        m_state->load->await();
}

void Texture::setAlwaysAwaited(bool awaited)
{
    alwaysAwaited = awaited;
}

bool Texture::mayComeLate() const
{
    return !alwaysAwaited && !m_state->path.empty();
}

bool Texture::isUnderway() const
{
    return m_state->load != nullptr;
}

/** Takes them from the worker, or has one begin. Pixels that came from no file are all there is, and stay. */
bool Texture::hasPixels()
{
    State& state = *m_state;
    // An alpha texture passes here even with no pixels, which is why getName asks its owner
    // instead.
    if (state.path.empty() || !state.pixels.data.empty())
        return true;
    alwaysAwaited ? await() : prepare();
    // There is no load when the file is known to be damaged.
    if (!state.load || !state.load->isDone())
        return false;
    // The picture belongs to the load, and endLoad lets go of the state's own reference; this one
    // keeps it alive until the pixels are moved.
    const std::shared_ptr<PictureLoad> load = state.load;
    PictureFile* picture = load->await();
    state.endLoad();
    state.isDamaged = !picture;
    if (!picture)
        return false;
    // The file may have another size by now. The content size stays, unlike in take.
    state.width = picture->colors.width;
    state.height = picture->colors.height;
    state.pixels = std::move(picture->colors);
    state.opaqueSquares = std::move(picture->opaqueSquares);
    state.opaqueAnswers.clear();
    // One file fills both textures, whichever of them was asked for first.
    if (state.alpha)
    {
        State& alpha = *state.alpha->m_state;
        alpha.width = picture->alpha.width;
        alpha.height = picture->alpha.height;
        alpha.pixels = std::move(picture->alpha);
    }
    return true;
}

bool Texture::isOpaqueIn(const Rect& rect) const
{
    const std::vector<bool>& squares = m_state->opaqueSquares;
    // The squares are there before the texture can be drawn, so the name is checked as well.
    if (squares.empty() || !m_state->name.get()) // in a new context it is left out at first
        return false;
    auto& answers = m_state->opaqueAnswers;
    const auto known = std::ranges::find(answers, rect, &std::pair<Rect, bool>::first);
    if (known != answers.end())
        return known->second;
    // Those on the edge belong to its neighbours too.
    const int left = std::max(0, static_cast<int>(std::ceil(rect.minX() / 4)));
    const int top = std::max(0, static_cast<int>(std::ceil(rect.minY() / 4)));
    // Both ends round inwards. A part from x = 5 to 19 of a picture 64 wide gives left = 2 and
    // right = 4, so squares 2 and 3 are looked at, which are pixels 8 to 15.
    const int right = std::min(m_state->width, static_cast<int>(rect.maxX())) / 4;
    const int bottom = std::min(m_state->height, static_cast<int>(rect.maxY())) / 4;
    // Rounded up, as a narrower last square has its flag too: a width of 10 has 3 in a row.
    const int across = (m_state->width + 3) / 4;
    // A part too small to hold a whole square counts as not opaque.
    bool isOpaque = left < right && top < bottom;
    for (int y = top; isOpaque && y < bottom; ++y)
        for (int x = left; isOpaque && x < right; ++x)
            isOpaque = squares[static_cast<size_t>(y * across + x)];
    // The answers are searched one by one, so a part that changes in each frame mustn't make the
    // list grow without end.
    constexpr size_t mostAnswers = 64;
    if (answers.size() == mostAnswers)
        answers.clear();
    answers.emplace_back(rect, isOpaque);
    return isOpaque;
}

unsigned Texture::getName()
{
    State& state = *m_state;
    State::forgetUnseen(); // each frame asks for names
    if (!state.name.get())
    {
        // The width is 0 until an init has succeeded.
        if (!state.width || !GLContext::exists())
            return 0;
        // An alpha texture that has its pixels uploads them itself; one without has its owner read
        // the file for both.
        if (!(state.owner && state.pixels.data.empty() ? state.owner : this)->hasPixels())
            return 0;
        state.upload();
        // A file can be read again; other pixels are all there is.
        if (!state.path.empty() || (state.owner && !state.owner->m_state->path.empty()))
            state.pixels = {}; // an empty list for the data alone would keep their memory
    }
    // Has work only when the name was there before, as upload clears the range.
    state.uploadChanges();
    if (state.parametersDirty)
        state.setParameters();
    return state.name.get();
}

size_t Texture::getBytesInGL() const
{
    return (m_state->name.get() ? m_state->bytes : 0) + (m_state->alpha ? m_state->alpha->getBytesInGL() : 0);
}

// The next getName uploads the kept pixels or has the file read again. The alpha texture lived in
// the same context and must go with it.
void Texture::forgetName()
{
    m_state->name.reset();
    if (m_state->alpha)
        m_state->alpha->forgetName();
}

void Texture::setPVRImagesHavePremultipliedAlpha(bool premultiplied)
{
    pvrIsPremultiplied = premultiplied;
}
