/*
 * Declares an item that a menu selects and activates, and a kind of it that shows pictures. The
 * menu drives it through selected(), unselected() and activate(); the sprite kind overrides the
 * state changes to refresh its picture. Selection and enabling are separate flags, so disabling an
 * item does not deselect it.
 */
#pragma once

#include "engine/base/WeakNode.h"
#include "engine/node/Colored.h"

/** Takes the taps of its menu. Its handler gets the item. */
class MenuItem : public Colored<Node>
{
public:
    static MenuItem* create(RefObject* target = nullptr, NoticeHandler handler = nullptr);
    MenuItem();
    virtual bool initWithTarget(RefObject* target, NoticeHandler handler);

    /** The target is not kept alive. */
    virtual void setTarget(RefObject* target, NoticeHandler handler);
    /** Calls the handler, when enabled. */
    virtual void activate();
    /* Sets only the flag; an override has to call it, or isSelected() no longer follows the menu. */
    virtual void selected() { m_selected = true; }
    virtual void unselected() { m_selected = false; }
    virtual bool isSelected() const { return m_selected; }
    virtual void setEnabled(bool enabled) { m_enabled = enabled; }
    virtual bool isEnabled() const { return m_enabled; }

private:
    WeakRef<RefObject> m_target;
    NoticeHandler m_handler;
    bool m_selected = false;
    bool m_enabled = true;
};

/** Shows one picture normally and others, when given, while selected or disabled. */
class MenuItemSprite : public MenuItem
{
public:
    static MenuItemSprite* create(Node* normal, Node* selected, RefObject* target, NoticeHandler handler);
    static MenuItemSprite* create(Node* normal, Node* selected, Node* disabled, RefObject* target,
                                  NoticeHandler handler);
    virtual bool initWithImages(Node* normal, Node* selected, Node* disabled, RefObject* target,
                                NoticeHandler handler);

    virtual void setNormalImage(Node* image);
    virtual void setSelectedImage(Node* image);
    virtual void setDisabledImage(Node* image);

    void selected() override;
    void unselected() override;
    void setEnabled(bool enabled) override;

private:
    /* `place` is one of the three picture fields below, which is changed through the reference. */
    void replace(Node*& place, Node* image);
    void show();

    /* Plain pointers to children of the item; several may name the same picture. */
    Node* m_normal = nullptr;
    Node* m_selectedImage = nullptr;
    Node* m_disabled = nullptr;
};
