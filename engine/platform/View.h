#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/base/RefObject.h"

#include <map>
#include <vector>

class Touch;

/**
 * The surface as the game sees it: pixels outside, design units inside. The design width always fills the
 * frame, and the visible height follows the frame's shape.
 */
class View : public RefObject
{
public:
    static View* shared();

    /** Pixels. */
    void setFrameSize(float width, float height);
    const Size& getFrameSize() const { return m_frame; }
    /** The height only serves while there is no frame. */
    void setDesignResolution(float width, float height);
    /** What the frame shows, in design units. */
    Size getDesignSize() const;
    Point getVisibleOrigin() const { return {}; }
    Size getVisibleSize() const { return getDesignSize(); }
    /** Pixels a design unit. */
    float getScale() const;
    float getScaleX() const { return getScale(); }
    float getScaleY() const { return getScale(); }
    /** Pixels an inch, as the shell tells it unless it was set. */
    int getDPI() const;
    void setDPI(int dpi) { m_dpi = dpi; }
    /** From pixels from the top left to design units from the lower left. */
    Point toDesign(float x, float y) const;
    Rect toDesign(const Rect& pixels) const;

    /**
     * Fingers, also made-up ones: any ids that are not negative, places in pixels from the top left. Moves
     * and ends of fingers that never landed are ignored.
     */
    void touchesBegin(int count, const int* ids, const float* xs, const float* ys);
    void touchesMove(int count, const int* ids, const float* xs, const float* ys);
    void touchesEnd(int count, const int* ids, const float* xs, const float* ys);
    void touchesCancel(int count, const int* ids, const float* xs, const float* ys);

    /** Draws only inside this rectangle, in design units of the screen, whatever was set before. */
    void setScissor(const Rect& rect);
    void clearScissor();

    /** How the shell's keyboard is opened and closed; without it text fields attach all the same. */
    using KeyboardSwitch = void (*)(bool open);
    void setKeyboardSwitch(KeyboardSwitch keyboardSwitch) { m_keyboardSwitch = keyboardSwitch; }
    void setKeyboardOpen(bool open);
    /** The shell's keyboard came up or went; the rectangle in pixels from the top left. */
    void keyboardShown(const Rect& pixels, bool shown);

private:
    View() = default;
    using Phase = void (*)(const std::vector<Touch*>& touches);
    void lift(int count, const int* ids, const float* xs, const float* ys, Phase phase);

    Size m_frame;
    Size m_design{640, 1136};
    mutable int m_dpi = 0;
    std::map<int, Ref<Touch>> m_touches; // fingers that are down
    KeyboardSwitch m_keyboardSwitch = nullptr;
};
