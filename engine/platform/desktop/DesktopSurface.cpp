/*
 * Draws the game into an EGL pixel buffer of fixed size and, where there is a window, copies that
 * picture into it, scaled and centred. Both factories fill an Implementation step by step and hand
 * it over only when every step worked; otherwise its destructor takes down what was built so far.
 * With a window, swap goes through show, while pollEvent empties the X queue and at maps places
 * back with the same scale and margins. makeCurrent has to come before drawing and readPixels,
 * which use the thread's current context.
 */
#include "engine/platform/desktop/DesktopSurface.h"

#include "engine/base/Log.h"
#include "engine/draw/Texture.h"

#include <EGL/egl.h>
#include <EGL/eglext.h>
#include <GLES3/gl3.h>
#include <X11/Xlib.h>
#include <X11/Xutil.h>

#include <algorithm>
#include <cstring>
#include <malloc.h>

// Owns the EGL and X handles of one surface. They start at their empty values and are filled one
// after the other, so the destructor can tell what there is to free after a failure halfway.
// Without a window, connection, window and shown stay empty.
struct DesktopSurface::Implementation
{
    EGLDisplay display = EGL_NO_DISPLAY;
    EGLSurface surface = EGL_NO_SURFACE;
    EGLContext context = EGL_NO_CONTEXT;
    int width = 0;
    int height = 0;
    Display* connection = nullptr;
    Window window = 0;
    Atom closeRequest = 0;
    /** The window's, which the player may resize; the game keeps drawing at its own size. */
    EGLSurface shown = EGL_NO_SURFACE;
    // Kept up to date by pollEvent. A window that is resized while nobody polls still gets its
    // picture laid out for the old size.
    int shownWidth = 0;
    int shownHeight = 0;

    ~Implementation();
    EGLConfig start(EGLint surfaceType);
    bool finish(EGLConfig config);
    bool createPicture(EGLConfig config);
    bool openWindow(EGLint visualId, const std::string& title);
    float scale() const;
    int left() const;
    int top() const;
    void show();
    DesktopEvent at(DesktopEvent::Kind kind, int x, int y) const;
};

namespace
{

// Looks through at most 16 EGL devices for the one that Mesa marks as software. EGL_NO_DISPLAY
// when the extension functions are missing or there is no such device; start then fails in turn.
EGLDisplay softwareDisplay()
{
    auto queryDevices = reinterpret_cast<PFNEGLQUERYDEVICESEXTPROC>(eglGetProcAddress("eglQueryDevicesEXT"));
    auto queryString =
        reinterpret_cast<PFNEGLQUERYDEVICESTRINGEXTPROC>(eglGetProcAddress("eglQueryDeviceStringEXT"));
    EGLDeviceEXT devices[16];
    EGLint count = 0;
    if (!queryDevices || !queryString || !queryDevices(std::size(devices), devices, &count))
    {
        return EGL_NO_DISPLAY;
    }
    for (EGLint i = 0; i < count; ++i)
    {
        const char* extensions = queryString(devices[i], EGL_EXTENSIONS);
        if (extensions && strstr(extensions, "EGL_MESA_device_software"))
        {
            return eglGetPlatformDisplay(EGL_PLATFORM_DEVICE_EXT, devices[i], nullptr);
        }
    }
    return EGL_NO_DISPLAY;
}

} // namespace

/**
 * The software renderer takes and frees megabytes with each frame. Kept in the process they cost little; from
 * the system they come as new pages, which take several times as long as the drawing itself.
 *
 * Its workers have read that memory last, on other cores, and triangle by triangle the drawing thread would
 * wait for each line of their caches. Filled as it is handed out, a block comes over at once: that halves the
 * driver's time.
 */
static void tuneMemoryForSoftwareRenderer()
{
    // Blocks below 32 MiB come from the heap instead of fresh mappings of their own.
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
    // The heap goes back to the system only when more than 512 MiB lie free at its top.
    mallopt(M_TRIM_THRESHOLD, 512 << 20);
    // With a value other than 0, glibc writes to each block it hands out (here 0x5a, the
    // complement of 0xa5), except for calloc, and fills it with 0xa5 when it is freed. No code may
    // rely on what fresh memory holds.
    mallopt(M_PERTURB, 0xa5);
}

// Initializes the display and picks the config that the surfaces and the context then share, so
// surfaceType must name every kind of surface that will be made from it. Null when a step fails.
EGLConfig DesktopSurface::Implementation::start(EGLint surfaceType)
{
    tuneMemoryForSoftwareRenderer();
    // No alpha: pictures of the screen must not show what lies behind it.
    const EGLint wanted[] = {EGL_SURFACE_TYPE, surfaceType, EGL_RENDERABLE_TYPE, EGL_OPENGL_ES2_BIT,
                             EGL_RED_SIZE,     8,           EGL_GREEN_SIZE,      8,
                             EGL_BLUE_SIZE,    8,           EGL_STENCIL_SIZE,    8,
                             EGL_NONE};
    EGLConfig config = nullptr;
    EGLint count = 0;
    // eglChooseConfig also succeeds when nothing matches, hence the look at count. The sizes asked
    // for are the least that will do.
    if (display == EGL_NO_DISPLAY || !eglInitialize(display, nullptr, nullptr) ||
        !eglBindAPI(EGL_OPENGL_ES_API) || !eglChooseConfig(display, wanted, &config, 1, &count) || count == 0)
    {
        return nullptr;
    }
    return config;
}

bool DesktopSurface::Implementation::createPicture(EGLConfig config)
{
    const EGLint size[] = {EGL_WIDTH, width, EGL_HEIGHT, height, EGL_NONE};
    surface = eglCreatePbufferSurface(display, config, size);
    return surface != EGL_NO_SURFACE;
}

// Comes last, after shown is set: whether there is a window decides the version of the context.
bool DesktopSurface::Implementation::finish(EGLConfig config)
{
    // Version 2 can't copy the picture to the window.
    const EGLint version[] = {EGL_CONTEXT_CLIENT_VERSION, shown == EGL_NO_SURFACE ? 2 : 3, EGL_NONE};
    context = eglCreateContext(display, config, EGL_NO_CONTEXT, version);
    return context != EGL_NO_CONTEXT;
}

bool DesktopSurface::Implementation::openWindow(EGLint visualId, const std::string& title)
{
    XVisualInfo wanted = {};
    // The window needs the very visual that the EGL config names, or no EGL surface can be made
    // for it.
    wanted.visualid = visualId;
    int count = 0;
    XVisualInfo* visual = XGetVisualInfo(connection, VisualIDMask, &wanted, &count);
    if (!visual)
    {
        return false;
    }
    Window root = DefaultRootWindow(connection);
    XSetWindowAttributes attributes = {};
    // The visual may differ from the root window's. X then refuses a window that would inherit
    // colormap and border, so both are given; the border pixel is 0 from the initializer.
    attributes.colormap = XCreateColormap(connection, root, visual->visual, AllocNone);
    // Button1MotionMask reports motion only while the first button is held, so each MotionNotify
    // is a drag and can count as a moving finger.
    attributes.event_mask =
        ButtonPressMask | ButtonReleaseMask | Button1MotionMask | KeyPressMask | StructureNotifyMask;
    window = XCreateWindow(connection, root, 0, 0, width, height, 0, visual->depth, InputOutput,
                           visual->visual, CWBorderPixel | CWColormap | CWEventMask, &attributes);
    XFree(visual);
    XStoreName(connection, window, title.c_str());
    // With this protocol the window manager sends a message when the player closes the window, and
    // pollEvent turns it into a closed event. The window itself stays until the surface is
    // destroyed.
    closeRequest = XInternAtom(connection, "WM_DELETE_WINDOW", False);
    XSetWMProtocols(connection, window, &closeRequest, 1);
    XMapWindow(connection, window);
    return true;
}

/** The picture fills the window as far as it can and keeps its shape. */
float DesktopSurface::Implementation::scale() const
{
    // The smaller ratio wins, so nothing is cut off. A picture of 640 x 1136 in a window of 1280 x
    // 1136 gives min(2, 1) = 1.
    return std::min(float(shownWidth) / width, float(shownHeight) / height);
}

int DesktopSurface::Implementation::left() const
{
    // Half of the width that is left over. In the example of 1280 for a picture of 640 that is
    // 320, and the picture covers 320 to 960.
    return (shownWidth - width * scale()) / 2;
}

int DesktopSurface::Implementation::top() const
{
    return (shownHeight - height * scale()) / 2;
}

// Copies the picture to the window between two black bars where the shapes differ. It changes the
// game's own GL context, so the scissor test and the clear colour are put back before it returns.
void DesktopSurface::Implementation::show()
{
    // Drawing goes to the window while reading stays with the pixel buffer; that is what lets the
    // blit copy from one to the other.
    eglMakeCurrent(display, shown, surface, context);
    const GLboolean scissors = glIsEnabled(GL_SCISSOR_TEST);
    GLfloat background[4];
    glGetFloatv(GL_COLOR_CLEAR_VALUE, background);
    // The scissor test would also cut the clear and the blit, and parts of the window would keep
    // old content.
    glDisable(GL_SCISSOR_TEST);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    // GL counts rows from the bottom, but the bars above and below are equally high, so top serves
    // for either end. At scale 1 pixels are copied one to one and need no smoothing.
    glBlitFramebuffer(0, 0, width, height, left(), top(), shownWidth - left(), shownHeight - top(),
                      GL_COLOR_BUFFER_BIT, scale() == 1 ? GL_NEAREST : GL_LINEAR);
    glClearColor(background[0], background[1], background[2], background[3]);
    if (scissors)
    {
        glEnable(GL_SCISSOR_TEST);
    }
    eglSwapBuffers(display, shown);
    // Back to the pixel buffer for both, or the next frame would be drawn straight into the
    // window.
    eglMakeCurrent(display, surface, surface, context);
}

// The way back from window to picture: with a left margin of 320 and scale 1, x = 480 becomes 160.
// Places on the bars are not clipped, so x = 10 becomes -310 and callers must expect values
// outside the picture.
DesktopEvent DesktopSurface::Implementation::at(DesktopEvent::Kind kind, int x, int y) const
{
    return {kind, int((x - left()) / scale()), int((y - top()) / scale()), 0, 0};
}

// Goes from the inside out: the context, the surfaces, the EGL display, the window and last the
// connection, which EGL uses until it is terminated.
DesktopSurface::Implementation::~Implementation()
{
    if (context != EGL_NO_CONTEXT)
    {
        // A context that is still current would only be marked for deletion, so it is let go
        // first.
        if (eglGetCurrentContext() == context)
        {
            eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
        }
        eglDestroyContext(display, context);
    }
    if (surface != EGL_NO_SURFACE)
    {
        eglDestroySurface(display, surface);
    }
    if (shown != EGL_NO_SURFACE)
    {
        eglDestroySurface(display, shown);
    }
    if (connection)
    {
        // The off-screen display is shared by all surfaces and stays; this one belongs to the connection.
        eglTerminate(display);
        if (window)
        {
            XDestroyWindow(connection, window);
        }
        XCloseDisplay(connection);
    }
}

std::unique_ptr<DesktopSurface> DesktopSurface::createOffscreen(int width, int height)
{
    Texture::setAlwaysAwaited(true); // somebody will look at what is drawn
    auto made = std::make_unique<Implementation>();
    made->width = width;
    made->height = height;
    made->display = softwareDisplay();
    if (EGLConfig config = made->start(EGL_PBUFFER_BIT))
    {
        if (made->createPicture(config) && made->finish(config))
        {
            return std::unique_ptr<DesktopSurface>(new DesktopSurface(std::move(made)));
        }
    }
    LOG_ERROR("no off-screen surface of %d x %d: EGL error 0x%x", width, height, eglGetError());
    return nullptr;
}

// Like the off-screen one, but on the X server's own display and with a second surface for the
// window. The picture keeps the size given here for good.
std::unique_ptr<DesktopSurface> DesktopSurface::createWindow(int width, int height, const std::string& title)
{
    auto made = std::make_unique<Implementation>();
    made->width = made->shownWidth = width;
    made->height = made->shownHeight = height;
    made->connection = XOpenDisplay(nullptr);
    if (!made->connection)
    {
        LOG_ERROR("no X display to open a window on");
        return nullptr;
    }
    made->display = eglGetPlatformDisplay(EGL_PLATFORM_X11_EXT, made->connection, nullptr);
    EGLint visualId = 0;
    // One config serves the window and the pixel buffer, so it must allow both.
    EGLConfig config = made->start(EGL_WINDOW_BIT | EGL_PBUFFER_BIT);
    if (config && eglGetConfigAttrib(made->display, config, EGL_NATIVE_VISUAL_ID, &visualId) &&
        made->openWindow(visualId, title))
    {
        // The platform call takes a pointer to the X window, not the window's value.
        made->shown = eglCreatePlatformWindowSurface(made->display, config, &made->window, nullptr);
        if (made->shown != EGL_NO_SURFACE && made->createPicture(config) && made->finish(config))
        {
            return std::unique_ptr<DesktopSurface>(new DesktopSurface(std::move(made)));
        }
    }
    LOG_ERROR("no window of %d x %d: EGL error 0x%x", width, height, eglGetError());
    return nullptr;
}

DesktopSurface::DesktopSurface(std::unique_ptr<Implementation> implementation) : m(std::move(implementation))
{
}

// Defined here because Implementation is only complete in this file, and unique_ptr needs that to
// delete it.
DesktopSurface::~DesktopSurface() = default;

bool DesktopSurface::makeCurrent()
{
    // Also with a window, the game draws into the pixel buffer.
    return eglMakeCurrent(m->display, m->surface, m->surface, m->context);
}

void DesktopSurface::swap()
{
    if (m->window)
    {
        m->show();
    }
    else
    {
        eglSwapBuffers(m->display, m->surface);
    }
}

int DesktopSurface::getWidth() const
{
    return m->width;
}

int DesktopSurface::getHeight() const
{
    return m->height;
}

// The symbol goes before the text: 0xe9 gives 233, the code point of é, whatever the text says.
// For a plain a the text 97 counts, and Return with its 13 gives 0.
int DesktopEvent::characterOf(unsigned long key, uint8_t text)
{
    // Accented letters take two bytes in UTF-8, which gives none, but their symbols are their code points.
    if (key >= 0xa0 && key <= 0xff)
    {
        return static_cast<int>(key);
    }
    return text >= ' ' && text != 127 ? text : 0; // keys like Return give control characters
}

// Handles what concerns only the window on the way and goes on to the next event, so false means
// that the queue is empty. XPending is asked first because XNextEvent would wait.
bool DesktopSurface::pollEvent(DesktopEvent& event)
{
    while (m->connection && XPending(m->connection))
    {
        XEvent happened;
        XNextEvent(m->connection, &happened);
        switch (happened.type)
        {
        case ButtonPress:
        case ButtonRelease:
            if (happened.xbutton.button == Button1)
            {
                auto kind =
                    happened.type == ButtonPress ? DesktopEvent::touchBegan : DesktopEvent::touchEnded;
                event = m->at(kind, happened.xbutton.x, happened.xbutton.y);
                return true;
            }
            // X reports the wheel as buttons 4 and 5, each notch with a press and a release. Only
            // the press counts, or one notch would turn up twice.
            if (happened.type == ButtonPress &&
                (happened.xbutton.button == Button4 || happened.xbutton.button == Button5))
            {
                event = m->at(DesktopEvent::wheelTurned, happened.xbutton.x, happened.xbutton.y);
                event.notches = happened.xbutton.button == Button4 ? 1 : -1;
                return true;
            }
            break;
        case MotionNotify:
            event = m->at(DesktopEvent::touchMoved, happened.xmotion.x, happened.xmotion.y);
            return true;
        case KeyPress:
        {
            uint8_t text = 0;
            KeySym symbol = 0;
            // There is room for one byte; text stays 0 when the key types nothing.
            XLookupString(&happened.xkey, reinterpret_cast<char*>(&text), 1, &symbol, nullptr);
            event = {DesktopEvent::keyPressed, 0, 0, static_cast<int>(symbol),
                     DesktopEvent::characterOf(symbol, text)};
            return true;
        }
        case MappingNotify: // another keyboard, or another layout
            XRefreshKeyboardMapping(&happened.xmapping);
            break;
        case ConfigureNotify:
            m->shownWidth = happened.xconfigure.width;
            m->shownHeight = happened.xconfigure.height;
            break;
        case ClientMessage:
            // The first number of the message names the protocol; other messages are passed over.
            if (static_cast<Atom>(happened.xclient.data.l[0]) == m->closeRequest)
            {
                event = {DesktopEvent::closed, 0, 0, 0, 0};
                return true;
            }
            break;
        }
    }
    return false;
}

// GL gives the bottom row first, so the rows are turned over: of 3 rows, row 0 of the result is
// row 2 of what was read.
std::vector<uint8_t> DesktopSurface::readPixels() const
{
    const size_t row = size_t(m->width) * 4;
    std::vector<uint8_t> upsideDown(row * m->height);
    std::vector<uint8_t> pixels(upsideDown.size());
    // With an alignment of 8 set elsewhere, GL would pad rows of odd width, 12 bytes to 16 at a
    // width of 3, and write past the buffer. The setting stays changed afterwards.
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, m->width, m->height, GL_RGBA, GL_UNSIGNED_BYTE, upsideDown.data());
    for (int y = 0; y < m->height; ++y)
    {
        memcpy(&pixels[y * row], &upsideDown[(m->height - 1 - y) * row], row);
    }
    return pixels;
}
