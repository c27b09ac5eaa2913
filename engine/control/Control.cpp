/*
 * Keeps a list of targets with event bits and calls those whose bits match what is sent, while
 * three flags are boiled down by getState to a single state. Setting a flag calls layoutSubviews,
 * the hook where a subclass brings its look up to date. Colour and opacity coming from the parent
 * go on through colorParts to the nodes that a subclass names in coloredParts.
 */
#include "engine/control/Control.h"

#include "engine/control/HitTest.h"

#include <algorithm>

bool Control::init()
{
    setIgnoreAnchorPointForPosition(false);
    setTouchMode(TouchMode::oneByOne);
    setTouchPriority(1);
    setSwallowsTouches(true);
    setTouchEnabled(true);
    return true;
}

void Control::addTargetWithActionForControlEvents(RefObject* target, ControlHandler handler, unsigned events)
{
    for (Target& known : m_targets)
    {
        // A pair of target and handler has one entry, so a second registration merges its bits and
        // one event never calls it twice.
        if (known.object.get() == target && known.handler == handler)
        {
            known.events |= events;
            return;
        }
    }
    m_targets.push_back({target, handler, events});
}

void Control::removeTargetWithActionForControlEvents(RefObject* target, ControlHandler handler,
                                                     unsigned events)
{
    for (Target& known : m_targets)
    {
        // Only the given bits go: an entry with 96 that loses 32 still hears 64. It is erased
        // below once no bits are left.
        if ((!target || known.object.get() == target) && (!handler || known.handler == handler))
            known.events &= ~events;
    }
    std::erase_if(m_targets, [](const Target& known) { return known.events == 0; });
}

void Control::sendActionsForControlEvents(unsigned events)
{
    // A handler may release the control, and the loop still reads m_targets after it returns.
    KeepAlive keepMe(this);
    // Handlers change the list: who was removed hears nothing more, who was added waits for the next event.
    const std::vector<Target> targets = m_targets;
    for (const Target& target : targets)
    {
        const auto still = std::find_if(m_targets.begin(), m_targets.end(),
                                        [&](const Target& known) {
                                            return known.object.get() == target.object.get() &&
                                                   known.handler == target.handler;
                                        });
        // The bits must be in the live entry as well as in the copy, so a handler that takes away
        // only some events is obeyed within the same round.
        if (still == m_targets.end() || !(still->events & target.events & events))
            continue;
        KeepAlive keepTarget(target.object.get());
        target.handler(target.object.get(), this, target.events & events);
    }
}

void Control::setEnabled(bool enabled)
{
    // Stored before the layout, since an override of layoutSubviews may ask getState.
    m_enabled = enabled;
    layoutSubviews();
}

void Control::setSelected(bool selected)
{
    m_selected = selected;
    layoutSubviews();
}

void Control::setHighlighted(bool highlighted)
{
    m_highlighted = highlighted;
    layoutSubviews();
}

unsigned Control::getState() const
{
    if (!isEnabled())
        return ControlState::disabled;
    if (isHighlighted())
        return ControlState::highlighted;
    return isSelected() ? ControlState::selected : ControlState::normal;
}

bool Control::isTouchInside(Touch* touch) const
{
    return isTouchOn(this, touch);
}

bool Control::isTouchTaken(Touch* touch) const
{
    return canBeTouched() && isTouchInside(touch) && isTouchUnclipped(this, touch);
}

void Control::updateDisplayedColor(const Color3B& parent)
{
    // The base goes first: colorParts reads the displayed colour that it works out.
    Colored::updateDisplayedColor(parent);
    colorParts();
}

void Control::updateDisplayedOpacity(uint8_t parent)
{
    Colored::updateDisplayedOpacity(parent);
    colorParts();
}

void Control::colorParts()
{
    for (Node* part : coloredParts())
    {
        // The cast gives null for a null part and for one without the colour protocol, so both are
        // passed over.
        if (auto* colored = dynamic_cast<ColorProtocol*>(part))
        {
            colored->updateDisplayedColor(getDisplayedColor());
            colored->updateDisplayedOpacity(getDisplayedOpacity());
        }
    }
}
