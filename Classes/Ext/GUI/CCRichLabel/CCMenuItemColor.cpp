/*
 * A menu item that shows its state as a plain coloured rectangle. Each change goes through a
 * silent method, which updates the state and lets `showState` choose the colour; the loud methods
 * then tell the listener. `draw` only uses the colour chosen last.
 */
#include "Ext/GUI/CCRichLabel/CCMenuItemColor.h"

#include "engine/draw/Renderer.h"

static constexpr Color4B clear{0, 0, 0, 0};

CCMenuItemColor* CCMenuItemColor::create(const Color4B& normal, RefObject* target, NoticeHandler handler)
{
    // An item with this one colour shows nothing while it is selected, focused or disabled.
    return create(normal, clear, clear, clear, target, handler);
}

CCMenuItemColor* CCMenuItemColor::create(const Color4B& normal, const Color4B& selected, RefObject* target,
                                         NoticeHandler handler)
{
    return create(normal, clear, selected, clear, target, handler);
}

CCMenuItemColor* CCMenuItemColor::create(const Color4B& normal, const Color4B& focus, const Color4B& selected,
                                         RefObject* target, NoticeHandler handler)
{
    return create(normal, focus, selected, clear, target, handler);
}

CCMenuItemColor* CCMenuItemColor::create(const Color4B& normal, const Color4B& focus, const Color4B& selected,
                                         const Color4B& disabled, RefObject* target, NoticeHandler handler)
{
    // The order changes here: `create` takes focus before selected, the init method selected
    // before focus. All are of one type, so the compiler would not notice a mix-up.
    return createWith<CCMenuItemColor>(&CCMenuItemColor::initWithColorAndTarget, normal, selected, focus,
                                       disabled, target, handler);
}

bool CCMenuItemColor::initWithColorAndTarget(const Color4B& normal, const Color4B& selected,
                                             const Color4B& focus, const Color4B& disabled, RefObject* target,
                                             NoticeHandler handler)
{
    if (!initWithTarget(target, handler))
        return false;
    m_normal = normal;
    m_selected = selected;
    m_focusColor = focus;
    m_disabled = disabled;
    setOpacityModifyRGB(true); // as the blend function needs it
    showState();
    return true;
}

void CCMenuItemColor::selected()
{
    // State and colour change first, so the listener sees the item as it now is.
    selectedSilent();
    if (m_listener)
        m_listener->onMenuItemColorSelected(this);
}

void CCMenuItemColor::unselected()
{
    unselectedSilent();
    if (m_listener)
        m_listener->onMenuItemColorDeselected(this);
}

void CCMenuItemColor::setEnabled(bool enabled)
{
    setEnabledSilent(enabled);
    if (m_listener)
        enabled ? m_listener->onMenuItemColorEnabled(this) : m_listener->onMenuItemColorDisabled(this);
}

void CCMenuItemColor::setFocus(bool focus)
{
    setFocusSilent(focus);
    if (m_listener)
        focus ? m_listener->onMenuItemColorFocused(this) : m_listener->onMenuItemColorUnfocused(this);
}

void CCMenuItemColor::selectedSilent()
{
    // The base class goes first, because `showState` reads the state back through `isSelected`.
    MenuItem::selected();
    showState();
}

void CCMenuItemColor::unselectedSilent()
{
    MenuItem::unselected();
    showState();
}

void CCMenuItemColor::setEnabledSilent(bool enabled)
{
    MenuItem::setEnabled(enabled);
    showState();
}

void CCMenuItemColor::setFocusSilent(bool focus)
{
    m_focus = focus;
    showState();
}

void CCMenuItemColor::showState()
{
    // The first match wins: selected beats focus, and focus beats disabled, so a disabled item
    // with focus still has the focus colour.
    const Color4B& color = isSelected()  ? m_selected
                           : m_focus     ? m_focusColor
                           : isEnabled() ? m_normal
                                         : m_disabled;
    // Uses the item's ordinary colour and opacity, so a colour set from outside lasts only until
    // the next state change.
    setColor({color.r, color.g, color.b});
    setOpacity(color.a);
}

void CCMenuItemColor::setBlendFunc(BlendFunc blend)
{
    m_blend = blend;
    markChanged();
}

void CCMenuItemColor::draw()
{
    const Size& size = getContentSize();
    const Color4B color = vertexColor();
    // Corners in the order top left, bottom left, top right, bottom right. There is no texture, so
    // they carry no coordinates for one.
    const Quad quad{{0, size.height, 0, color},
                    {0, 0, 0, color},
                    {size.width, size.height, 0, color},
                    {size.width, 0, 0, color}};
    // Skips the quad only when all four channels are 0.
    if (color != clear)
        Renderer::shared()->addQuads({nullptr, getShaderProgram(), m_blend}, &quad, 1);
}
