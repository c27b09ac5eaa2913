/*
 * Declares a tappable rectangle with a colour for each state, and the listener that can follow it.
 * Selected and enabled live in `MenuItem`, focus is added here, and each setter has a silent twin
 * that repaints without telling the listener.
 */
#pragma once

#include "engine/control/MenuItem.h"

class CCMenuItemColor;

/** Hears of every change of an item's state but the silent ones. */
class CCMenuItemColorStateListener
{
public:
    virtual ~CCMenuItemColorStateListener() = default;
    // Called after the item has its new state and colour. Setting a state again calls it again, as
    // the old value is not compared.
    virtual void onMenuItemColorSelected(CCMenuItemColor* item) = 0;
    virtual void onMenuItemColorDeselected(CCMenuItemColor* item) = 0;
    virtual void onMenuItemColorFocused(CCMenuItemColor* item) = 0;
    virtual void onMenuItemColorUnfocused(CCMenuItemColor* item) = 0;
    virtual void onMenuItemColorEnabled(CCMenuItemColor* item) = 0;
    virtual void onMenuItemColorDisabled(CCMenuItemColor* item) = 0;
};

/** A rectangle to tap, in a colour for each state. */
class CCMenuItemColor : public MenuItem, public BlendProtocol
{
public:
    // A colour that is not given is clear.
    static CCMenuItemColor* create(const Color4B& normal, RefObject* target = nullptr,
                                   NoticeHandler handler = {});
    static CCMenuItemColor* create(const Color4B& normal, const Color4B& selected,
                                   RefObject* target = nullptr, NoticeHandler handler = {});
    // The second colour is the focus here, but the selected one in the overload with two colours.
    static CCMenuItemColor* create(const Color4B& normal, const Color4B& focus, const Color4B& selected,
                                   RefObject* target = nullptr, NoticeHandler handler = {});
    static CCMenuItemColor* create(const Color4B& normal, const Color4B& focus, const Color4B& selected,
                                   const Color4B& disabled, RefObject* target = nullptr,
                                   NoticeHandler handler = {});
    virtual bool initWithColorAndTarget(const Color4B& normal, const Color4B& selected, const Color4B& focus,
                                        const Color4B& disabled, RefObject* target, NoticeHandler handler);

    void selected() override;
    void unselected() override;
    void setEnabled(bool enabled) override;
    virtual void setFocus(bool focus);
    virtual bool isFocus() const { return m_focus; }
    // The silent ones suit a listener that changes the item itself, since they don't call it back.
    virtual void selectedSilent();
    virtual void unselectedSilent();
    virtual void setEnabledSilent(bool enabled);
    virtual void setFocusSilent(bool focus);

    /** Not kept alive. */
    virtual void setStateListener(CCMenuItemColorStateListener* listener) { m_listener = listener; }
    virtual CCMenuItemColorStateListener* getStateListener() const { return m_listener; }

    void setBlendFunc(BlendFunc blend) override;
    BlendFunc getBlendFunc() const override { return m_blend; }
    void draw() override;

private:
    // Must run after each change of state, as `draw` does not look at the state.
    void showState();

    Color4B m_normal{0, 0, 0, 0};
    Color4B m_selected{0, 0, 0, 0};
    Color4B m_disabled{0, 0, 0, 0};
    Color4B m_focusColor{0, 0, 0, 0};
    // Fits the premultiplied colours that the init method turns on; another blend function may
    // need that changed as well.
    BlendFunc m_blend = BlendFunc::premultiplied;
    // May be null. Its owner must reset it before the listener is destroyed.
    CCMenuItemColorStateListener* m_listener = nullptr;
    bool m_focus = false;
};
