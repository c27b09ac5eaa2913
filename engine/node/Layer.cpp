/*
 * Full-window layers that listen for touches and keys while they are on stage, and coloured
 * variants that draw one quad. Input settings may change at any time: off stage they are only
 * stored, and onEnter() registers with the dispatchers by them, which onExit() undoes. The
 * coloured layers share draw(), which asks the virtual cornerColors() for its four colours, so the
 * gradient replaces only that step.
 */
#include "engine/node/Layer.h"

#include "engine/director/Director.h"
#include "engine/draw/Renderer.h"
#include "engine/input/TouchDispatcher.h"

#include <cmath>

Layer* Layer::create()
{
    return createWith<Layer>(&Layer::init);
}

Layer::Layer()
{
    // Scaling and turning go about the middle, while the position still refers to the lower left
    // corner.
    setAnchorPoint({0.5f, 0.5f});
    setIgnoreAnchorPointForPosition(true);
}

bool Layer::init()
{
    setContentSize(Director::shared()->getWinSize());
    return true;
}

void Layer::setTouchEnabled(bool enabled)
{
    if (m_touchEnabled == enabled)
        return;
    m_touchEnabled = enabled;
    if (!isRunning())
        return;
    if (enabled)
        registerWithTouchDispatcher();
    else
        TouchDispatcher::shared()->removeDelegate(this);
}

// The dispatcher is told priority, mode and swallowing only on registration, so a change means
// leaving and joining again. When the layer is not registered there is nothing to do, as the next
// registration reads the new values.
void Layer::registerAnew()
{
    if (!m_touchEnabled || !isRunning())
        return;
    TouchDispatcher::shared()->removeDelegate(this);
    registerWithTouchDispatcher();
}

void Layer::setTouchPriority(int priority)
{
    if (m_touchPriority == priority)
        return;
    m_touchPriority = priority;
    registerAnew();
}

void Layer::setTouchMode(TouchMode mode)
{
    if (m_touchMode == mode)
        return;
    m_touchMode = mode;
    registerAnew();
}

void Layer::setSwallowsTouches(bool swallows)
{
    if (m_swallows == swallows)
        return;
    m_swallows = swallows;
    registerAnew();
}

void Layer::registerWithTouchDispatcher()
{
    // Swallowing is passed on only for touches taken one by one.
    if (m_touchMode == TouchMode::oneByOne)
        TouchDispatcher::shared()->addTargetedDelegate(this, m_touchPriority, m_swallows);
    else
        TouchDispatcher::shared()->addStandardDelegate(this, m_touchPriority);
}

void Layer::setKeypadEnabled(bool enabled)
{
    if (m_keypadEnabled == enabled)
        return;
    m_keypadEnabled = enabled;
    if (!isRunning())
        return;
    if (enabled)
        KeyDispatcher::shared()->addDelegate(this);
    else
        KeyDispatcher::shared()->removeDelegate(this);
}

void Layer::onEnter()
{
    // After the children: at equal priority the view is asked before what it holds.
    Node::onEnter();
    // A child may have taken this layer off the stage while entering. Registering then would leave
    // a delegate that no onExit() removes.
    if (!isRunning())
        return;
    if (m_touchEnabled)
        registerWithTouchDispatcher();
    if (m_keypadEnabled)
        KeyDispatcher::shared()->addDelegate(this);
}

void Layer::onExit()
{
    // The flags stay set, so that the layer registers again when it next enters.
    if (m_touchEnabled)
        TouchDispatcher::shared()->removeDelegate(this);
    if (m_keypadEnabled)
        KeyDispatcher::shared()->removeDelegate(this);
    Node::onExit();
}

LayerColor* LayerColor::create(const Color4B& color)
{
    // The cast picks one of the overloads of initWithColor.
    return createWith<LayerColor>(
        static_cast<bool (LayerColor::*)(const Color4B&)>(&LayerColor::initWithColor), color);
}

LayerColor* LayerColor::create(const Color4B& color, float width, float height)
{
    return createWith<LayerColor>(
        static_cast<bool (LayerColor::*)(const Color4B&, float, float)>(&LayerColor::initWithColor), color,
        width, height);
}

bool LayerColor::init()
{
    return initWithColor({0, 0, 0, 0});
}

bool LayerColor::initWithColor(const Color4B& color, float width, float height)
{
    if (!Layer::init())
        return false;
    // Replaces the window size that Layer::init() has just set. The alpha goes into the opacity,
    // from where vertexColor() brings it back.
    setContentSize({width, height});
    setColor({color.r, color.g, color.b});
    setOpacity(color.a);
    return true;
}

bool LayerColor::initWithColor(const Color4B& color)
{
    const Size window = Director::shared()->getWinSize();
    return initWithColor(color, window.width, window.height);
}

void LayerColor::cornerColors(Color4B (&corners)[4]) const
{
    for (Color4B& corner : corners)
        corner = vertexColor();
}

void LayerColor::draw()
{
    const Size& size = getContentSize();
    Color4B corners[4];
    cornerColors(corners);
    Quad quad;
    // Corner indices count in bits: 1 means right, 2 means top. LayerGradient::cornerColors()
    // relies on this order.
    quad.bottomLeft = {0, 0, 0, corners[0], 0, 0};
    quad.bottomRight = {size.width, 0, 0, corners[1], 0, 0};
    quad.topLeft = {0, size.height, 0, corners[2], 0, 0};
    quad.topRight = {size.width, size.height, 0, corners[3], 0, 0};
    Renderer::shared()->addQuads({nullptr, getShaderProgram(), m_blend}, &quad, 1);
}

LayerGradient* LayerGradient::create(const Color4B& start, const Color4B& end, const Point& along)
{
    return createWith<LayerGradient>(&LayerGradient::initWithColors, start, end, along);
}

bool LayerGradient::initWithColors(const Color4B& start, const Color4B& end, const Point& along)
{
    m_start = start;
    m_end = end;
    m_along = along;
    // The layer itself starts opaque, because cornerColors() multiplies its opacity with the
    // alphas kept in m_start and m_end; passing the start's alpha here would count it twice.
    return initWithColor({start.r, start.g, start.b, 255});
}

void LayerGradient::setStartColor(const Color4B& color)
{
    m_start = color;
    // Alpha is left out for the same reason; it acts through m_start alone.
    setColor({color.r, color.g, color.b});
}

void LayerGradient::setEndColor(const Color4B& color)
{
    m_end = color;
    markChanged();
}

void LayerGradient::setVector(const Point& along)
{
    m_along = along;
    markChanged();
}

void LayerGradient::cornerColors(Color4B (&corners)[4]) const
{
    // The start colour is the layer's own, so that tints reach it; the corners farthest along the vector get
    // the pure colours.
    const Color3B tint = getDisplayedColor();
    const float opacity = getDisplayedOpacity() / 255.f;
    // Dividing by the sum of both lengths makes the farthest corner come out at exactly 1. A zero
    // vector would divide by zero and runs downwards instead.
    const float reach = std::fabs(m_along.x) + std::fabs(m_along.y);
    const Point along = reach > 0 ? m_along / reach : Point(0, -1);
    for (int i = 0; i < 4; ++i)
    {
        const Point corner(i & 1 ? 1.f : -1.f, i & 2 ? 1.f : -1.f);
        // Gives 0 for the pure start and 1 for the pure end. The vector (1, 1) becomes (0.5, 0.5):
        // bottom left gets 0, top right 1, and the other two 0.5. With (0, -1) both top corners
        // get 0 and both bottom ones 1.
        const float end = (corner.x * along.x + corner.y * along.y + 1) / 2;
        // As the share stays within 0 and 1, the result lies between both inputs and fits a byte:
        // from 0 to 200 at 0.5 gives 100.
        const auto mix = [end](float from, float to)
        { return static_cast<uint8_t>(std::lround(from + (to - from) * end)); };
        corners[i] = {mix(tint.r, m_end.r), mix(tint.g, m_end.g), mix(tint.b, m_end.b),
                      mix(m_start.a * opacity, m_end.a * opacity)};
    }
}
