/*
 * Keeps a target with a handler for each menu item, calls the handler on activation and, in the
 * sprite kind, shows a picture for the state. The picture setters go through replace(), which
 * keeps the child list in step with the three fields. A change of picture or state ends in show(),
 * which picks the visible one, so the base class has to record a state before show() reads it.
 */
#include "engine/control/MenuItem.h"

MenuItem* MenuItem::create(RefObject* target, NoticeHandler handler)
{
    return createWith<MenuItem>(&MenuItem::initWithTarget, target, handler);
}

MenuItem::MenuItem()
{
    setAnchorPoint({0.5f, 0.5f});
}

bool MenuItem::initWithTarget(RefObject* target, NoticeHandler handler)
{
    setTarget(target, handler);
    return true;
}

void MenuItem::setTarget(RefObject* target, NoticeHandler handler)
{
    m_target = target;
    m_handler = handler;
}

void MenuItem::activate()
{
    if (!isEnabled())
        return;
    // The handler may drop the last reference to the item or its target, so both are held until it
    // returns.
    KeepAlive keepMe(this);
    KeepAlive keepTarget(m_target.get());
    m_handler(m_target.get(), this);
}

MenuItemSprite* MenuItemSprite::create(Node* normal, Node* selected, RefObject* target, NoticeHandler handler)
{
    return create(normal, selected, nullptr, target, handler);
}

MenuItemSprite* MenuItemSprite::create(Node* normal, Node* selected, Node* disabled, RefObject* target,
                                       NoticeHandler handler)
{
    return createWith<MenuItemSprite>(&MenuItemSprite::initWithImages, normal, selected, disabled, target,
                                      handler);
}

bool MenuItemSprite::initWithImages(Node* normal, Node* selected, Node* disabled, RefObject* target,
                                    NoticeHandler handler)
{
    if (!initWithTarget(target, handler))
        return false;
    // Fades reach the pictures.
    setCascadeColorEnabled(true);
    setCascadeOpacityEnabled(true);
    setNormalImage(normal);
    setSelectedImage(selected);
    setDisabledImage(disabled);
    return true;
}

void MenuItemSprite::setNormalImage(Node* image)
{
    replace(m_normal, image);
    // Only the normal picture sets the size, and with it the area that takes touches; null empties
    // it.
    setContentSize(image ? image->getContentSize() : Size());
}

void MenuItemSprite::setSelectedImage(Node* image)
{
    replace(m_selectedImage, image);
}

void MenuItemSprite::setDisabledImage(Node* image)
{
    replace(m_disabled, image);
}

void MenuItemSprite::selected()
{
    MenuItem::selected();
    show();
}

void MenuItemSprite::unselected()
{
    MenuItem::unselected();
    show();
}

void MenuItemSprite::setEnabled(bool enabled)
{
    MenuItem::setEnabled(enabled);
    show();
}

void MenuItemSprite::replace(Node*& place, Node* image)
{
    if (place == image)
        return;
    Node* old = place;
    // Stored before the check below: with one picture A for normal and selected, giving selected a
    // B leaves A in m_normal, so A stays a child.
    place = image;
    // One picture may serve several states.
    if (old && old != m_normal && old != m_selectedImage && old != m_disabled)
        removeChild(old);
    if (image && image->getParent() != this)
    {
        image->setAnchorPoint({0, 0});
        image->setPosition(Point());
        addChild(image);
    }
    show();
}

void MenuItemSprite::show()
{
    // Disabled goes before selected; a state without a picture falls back to the normal one.
    Node* shown = !isEnabled() ? m_disabled : isSelected() ? m_selectedImage : m_normal;
    if (!shown)
        shown = m_normal;
    for (Node* image : {m_normal, m_selectedImage, m_disabled})
    {
        if (image)
            image->setVisible(image == shown);
    }
}
