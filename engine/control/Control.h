#pragma once

#include "engine/base/WeakNode.h"
#include "engine/node/Layer.h"

#include <vector>

/** Bits; handlers get one of them. */
using ControlEvent = unsigned;
/** Bits; looks are set for each. */
using ControlState = unsigned;
/** Called with the control, which code may leave null, and the event. */
using ControlHandler = Handler<RefObject*, ControlEvent>;

/** What takes a touch and tells its targets. Swallows what it claims, at touch priority 1 by default. */
class Control : public Colored<Layer>
{
public:
    static constexpr ControlEvent touchDown = 1;
    static constexpr ControlEvent touchDragInside = 2;
    static constexpr ControlEvent touchDragOutside = 4;
    static constexpr ControlEvent touchDragEnter = 8;
    static constexpr ControlEvent touchDragExit = 16;
    static constexpr ControlEvent touchUpInside = 32;
    static constexpr ControlEvent touchUpOutside = 64;
    static constexpr ControlEvent touchCancel = 128;
    static constexpr ControlEvent valueChanged = 256;

    static constexpr ControlState stateNormal = 1;
    static constexpr ControlState stateHighlighted = 2;
    static constexpr ControlState stateDisabled = 4;
    static constexpr ControlState stateSelected = 8;

    bool init() override;

    /** Adding the same again for the same events does nothing. The target is not kept alive. */
    virtual void addTargetWithActionForControlEvents(
        RefObject* target, ControlHandler handler, ControlEvent events);
    /** A null target or an empty handler stands for all of them. */
    virtual void removeTargetWithActionForControlEvents(
        RefObject* target, ControlHandler handler, ControlEvent events);
    /** Tells the targets, as a finger would. */
    virtual void sendActionsForControlEvents(ControlEvent events);

    virtual void setEnabled(bool enabled);
    virtual bool isEnabled() const
    {
        return m_enabled;
    }
    virtual void setSelected(bool selected);
    virtual bool isSelected() const
    {
        return m_selected;
    }
    virtual void setHighlighted(bool highlighted);
    virtual bool isHighlighted() const
    {
        return m_highlighted;
    }
    /** Disabled, highlighted, selected or normal, in this order. */
    virtual ControlState getState() const;

    /** Off stage too; never for a control scaled to nothing. */
    virtual bool isTouchInside(Touch* touch) const;

protected:
    /** Enabled, and visible with all its ancestors. */
    bool canBeTouched() const
    {
        return isEnabled() && isVisibleInTree();
    }
    /** The state or a look changed. */
    virtual void layoutSubviews()
    {
    }

private:
    struct Target
    {
        WeakRef<RefObject> object;
        ControlHandler handler;
        ControlEvent events;
    };
    std::vector<Target> m_targets;
    bool m_enabled = true;
    bool m_selected = false;
    bool m_highlighted = false;
};
