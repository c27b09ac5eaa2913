#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

/** Something that happened in the window. Places are pixels of the game's picture from its top left. */
struct DesktopEvent
{
    enum Kind
    {
        touchBegan,
        touchMoved,
        touchEnded,
        keyPressed,
        closed,
        wheelTurned
    };

    Kind kind = closed;
    int x = 0;
    int y = 0;
    /** The X key symbol, and the character that the key types or 0. */
    int key = 0;
    int character = 0;
    /** Of the wheel: 1 away from the player, -1 towards. */
    int notches = 0;

    /** What a key with that X symbol types when the player's locale gives that one byte for it. */
    static int characterOf(unsigned long key, uint8_t text);
};

/**
 * What the game draws on where there is no telephone: a window, or pixels in memory for tests and pictures.
 * Belongs to the thread that makes it current. Several may exist, one after the other or at once.
 */
class DesktopSurface
{
public:
    /** Drawn by the software renderer, so that pictures are the same on every machine. Null when that fails.
     */
    static std::unique_ptr<DesktopSurface> createOffscreen(int width, int height);
    /** Null when there is no display. Where the player resizes the window, the picture is scaled. */
    static std::unique_ptr<DesktopSurface> createWindow(int width, int height, const std::string& title);

    ~DesktopSurface();
    DesktopSurface(const DesktopSurface&) = delete;
    DesktopSurface& operator=(const DesktopSurface&) = delete;

    bool makeCurrent();
    /** Shows what was drawn. */
    void swap();
    int getWidth() const;
    int getHeight() const;

    /** Takes the next event; false when there is none. Only a window has events. */
    bool pollEvent(DesktopEvent& event);
    /** What was drawn since the last swap, 4 bytes a pixel (red, green, blue, alpha), top row first. */
    std::vector<uint8_t> readPixels() const;

private:
    struct Implementation;

    explicit DesktopSurface(std::unique_ptr<Implementation> implementation);

    std::unique_ptr<Implementation> m;
};
