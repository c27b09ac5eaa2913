/*
 * Follows one finger over the items of a menu. A touch is claimed only when it begins on an item;
 * moves carry the selection to the item under the finger, or to none, and lifting the finger
 * activates the item it is on. Disabling touches or leaving the stage ends the tracking without
 * activating anything.
 */
#include "engine/control/Menu.h"

#include "engine/control/HitTest.h"

Menu* Menu::create(const std::vector<MenuItem*>& items)
{
    Menu* menu = createWith<Menu>(&Menu::init);
    for (MenuItem* item : items)
    {
        if (item)
            menu->addChild(item);
    }
    return menu;
}

bool Menu::init()
{
    if (!Colored::init())
        return false;
    setTouchMode(TouchMode::oneByOne);
    setTouchEnabled(true);
    return true;
}

bool Menu::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    if (m_tracking || !isEnabled() || !isVisibleInTree() || !isTouchUnclipped(this, touch))
        return false;
    MenuItem* item = itemForTouch(touch);
    if (!item)
        return false;
    m_tracking = true;
    select(item);
    return true;
}

void Menu::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    if (m_tracking)
        select(itemForTouch(touch));
}

void Menu::ccTouchEnded(Touch* touch, TouchEvent* event)
{
    if (!m_tracking)
        return;
    // The item's handler may release the menu or the item, so both are held until it returns.
    KeepAlive keepMe(this);
    ccTouchMoved(touch, event);
    MenuItem* item = m_selected.get();
    KeepAlive keepItem(item);
    // Cleared before the handler runs, which thus finds nothing selected and the menu ready for
    // another touch.
    m_tracking = false;
    select(nullptr);
    if (item && isEnabled() && isVisibleInTree())
        item->activate();
}

void Menu::ccTouchCancelled(Touch* /*touch*/, TouchEvent* /*event*/)
{
    m_tracking = false;
    select(nullptr);
}

void Menu::setTouchEnabled(bool enabled)
{
    if (!enabled)
        ccTouchCancelled(nullptr, nullptr);
    Colored::setTouchEnabled(enabled);
}

void Menu::onExit()
{
    ccTouchCancelled(nullptr, nullptr);
    Colored::onExit();
}

MenuItem* Menu::itemForTouch(Touch* touch) const
{
    const auto& children = getChildren();
    // Backwards, so that of overlapping items the one later in the child list wins.
    for (auto child = children.rbegin(); child != children.rend(); ++child)
    {
        auto* item = dynamic_cast<MenuItem*>(*child);
        if (item && item->isVisible() && item->isEnabled() && isTouchOn(item, touch))
            return item;
    }
    return nullptr;
}

void Menu::select(MenuItem* item)
{
    MenuItem* old = m_selected.get();
    if (old == item)
        return;
    m_selected = item;
    if (old)
        old->unselected();
    if (item)
        item->selected();
}
