#include "engine/platform/View.h"

#include "engine/draw/Renderer.h"
#include "engine/input/KeyboardDispatcher.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/platform/JavaBridge.h"

View* View::shared()
{
    static auto* made = new View;
    return made;
}

void View::setFrameSize(float width, float height)
{
    m_frame = {width, height};
}

void View::setDesignResolution(float width, float height)
{
    if (width > 0 && height > 0)
        m_design = {width, height};
}

Size View::getDesignSize() const
{
    if (m_frame.width <= 0 || m_frame.height <= 0)
        return m_design;
    return {m_design.width, m_frame.height / getScale()};
}

float View::getScale() const
{
    return m_frame.width > 0 ? m_frame.width / m_design.width : 1;
}

int View::getDPI() const
{
    constexpr int usual = 160;
    if (m_dpi <= 0)
        m_dpi = JavaBridge::tryCall<int>({"org/glintbox/lib/GlintboxHelper", "getDPI", "()I"}).value_or(0);
    return m_dpi > 0 ? m_dpi : usual;
}

Point View::toDesign(float x, float y) const
{
    const float scale = getScale();
    return {x / scale, getDesignSize().height - y / scale};
}

Rect View::toDesign(const Rect& pixels) const
{
    return {toDesign(pixels.minX(), pixels.maxY()), pixels.size * (1 / getScale())};
}

void View::touchesBegin(int count, const int* ids, const float* xs, const float* ys)
{
    std::vector<Ref<Touch>> began;
    for (int index = 0; index < count; ++index)
    {
        if (ids[index] < 0)
            continue;
        // A finger lands only once: the shell lost its end.
        if (m_touches.count(ids[index]))
            touchesCancel(1, &ids[index], &xs[index], &ys[index]);
        const auto touch = makeRef<Touch>(ids[index], toDesign(xs[index], ys[index]));
        m_touches[ids[index]] = touch;
        began.push_back(touch);
    }
    if (!began.empty())
        TouchDispatcher::shared()->touchesBegan({began.begin(), began.end()});
}

void View::touchesMove(int count, const int* ids, const float* xs, const float* ys)
{
    std::vector<Ref<Touch>> moved;
    for (int index = 0; index < count; ++index)
    {
        const auto found = m_touches.find(ids[index]);
        const Point place = toDesign(xs[index], ys[index]);
        // The shell reports every finger when one moves.
        if (found == m_touches.end() || found->second->getLocation() == place)
            continue;
        found->second->moveTo(place);
        moved.push_back(found->second);
    }
    if (!moved.empty())
        TouchDispatcher::shared()->touchesMoved({moved.begin(), moved.end()});
}

void View::touchesEnd(int count, const int* ids, const float* xs, const float* ys)
{
    lift(count, ids, xs, ys,
         [](const TouchSet& touches) { TouchDispatcher::shared()->touchesEnded(touches); });
}

void View::touchesCancel(int count, const int* ids, const float* xs, const float* ys)
{
    lift(count, ids, xs, ys,
         [](const TouchSet& touches) { TouchDispatcher::shared()->touchesCancelled(touches); });
}

void View::lift(int count, const int* ids, const float* xs, const float* ys, Phase phase)
{
    std::vector<Ref<Touch>> lifted;
    for (int index = 0; index < count; ++index)
    {
        const auto found = m_touches.find(ids[index]);
        if (found == m_touches.end())
            continue;
        found->second->moveTo(toDesign(xs[index], ys[index]));
        lifted.push_back(found->second);
        m_touches.erase(found);
    }
    if (!lifted.empty())
        phase({lifted.begin(), lifted.end()});
}

void View::setScissor(const Rect& rect)
{
    Renderer::shared()->setScissor(rect);
}

void View::clearScissor()
{
    Renderer::shared()->clearScissor();
}

void View::setKeyboardOpen(bool open)
{
    if (m_keyboardSwitch)
        m_keyboardSwitch(open);
}

void View::keyboardShown(const Rect& pixels, bool shown)
{
    KeyboardDispatcher::shared()->keyboardMoved(toDesign(pixels), shown);
}
