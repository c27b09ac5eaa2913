/*
 * Declares a layer that turns a touch into the activation of one of its item children. Subclasses
 * can change which item a touch finds through itemForTouch(), while the selection itself stays
 * private.
 */
#pragma once

#include "engine/control/MenuItem.h"
#include "engine/node/Layer.h"

#include <vector>

/** A layer whose items react to a tap. Swallows what hits an item, at touch priority 0 by default. */
class Menu : public Colored<Layer>
{
public:
    static Menu* create(const std::vector<MenuItem*>& items = {});
    static Menu* createWithItem(MenuItem* item) { return create({item}); }
    bool init() override;

    virtual void setEnabled(bool enabled) { m_enabled = enabled; }
    virtual bool isEnabled() const { return m_enabled; }

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    void ccTouchCancelled(Touch* touch, TouchEvent* event) override;
    void setTouchEnabled(bool enabled) override;
    void onExit() override;

protected:
    virtual MenuItem* itemForTouch(Touch* touch) const;

private:
    void select(MenuItem* item);

    WeakRef<MenuItem> m_selected;
    bool m_enabled = true;
    /* A finger is being followed; while this is set a second one is refused, even when no item is
       selected. */
    bool m_tracking = false;
};
