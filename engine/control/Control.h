#pragma once

#include "engine/base/WeakNode.h"
#include "engine/control/ControlEvent.h"
#include "engine/node/Layer.h"

#include <vector>

/** Bits; looks are set for each. */
namespace ControlState
{
constexpr unsigned normal = 1;
constexpr unsigned highlighted = 2;
constexpr unsigned disabled = 4;
constexpr unsigned selected = 8;
} // namespace ControlState

/** What takes a touch and tells its targets. Swallows what it claims, at touch priority 1 by default. */
class Control : public Colored<Layer>
{
public:
    bool init() override;

    /** Adding the same again for the same events does nothing. The target is not kept alive. */
    virtual void addTargetWithActionForControlEvents(RefObject* target, ControlHandler handler,
                                                     unsigned events);
    /** A null target or an empty handler stands for all of them. */
    virtual void removeTargetWithActionForControlEvents(RefObject* target, ControlHandler handler,
                                                        unsigned events);
    /** Tells the targets, as a finger would. */
    virtual void sendActionsForControlEvents(unsigned events);

    virtual void setEnabled(bool enabled);
    virtual bool isEnabled() const { return m_enabled; }
    virtual void setSelected(bool selected);
    virtual bool isSelected() const { return m_selected; }
    virtual void setHighlighted(bool highlighted);
    virtual bool isHighlighted() const { return m_highlighted; }
    /** Disabled, highlighted, selected or normal, in this order. */
    virtual unsigned getState() const;

    /** Off stage too; never for a control scaled to nothing. */
    virtual bool isTouchInside(Touch* touch) const;

    void updateDisplayedColor(const Color3B& parent) override;
    void updateDisplayedOpacity(uint8_t parent) override;

protected:
    /** Enabled, and visible with all its ancestors. */
    bool canBeTouched() const { return isEnabled() && isVisibleInTree(); }
    /** On the control, where no scroll view has cut it off. */
    bool isTouchTaken(Touch* touch) const;
    /** The state or a look changed. */
    virtual void layoutSubviews() {}
    /** What shares the control's colour and opacity; other children don't. Null is skipped. */
    virtual std::vector<Node*> coloredParts() const { return {}; }
    void colorParts();

private:
    struct Target
    {
        WeakRef<RefObject> object;
        ControlHandler handler;
        unsigned events;
    };
    std::vector<Target> m_targets;
    bool m_enabled = true;
    bool m_selected = false;
    bool m_highlighted = false;
};
