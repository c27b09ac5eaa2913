#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/RefObject.h"

#include <string>

/**
 * Hears the shell's keyboard come and go as long as it lives, editing or not. What is typed goes to the one
 * that is attached.
 */
class KeyboardDelegate
{
public:
    KeyboardDelegate();
    KeyboardDelegate(const KeyboardDelegate&) : KeyboardDelegate() {}
    KeyboardDelegate& operator=(const KeyboardDelegate&) { return *this; }
    virtual ~KeyboardDelegate();

    /** With the keyboard's rectangle in design units. */
    virtual void keyboardWillShow(const Rect& /*keyboard*/) {}
    virtual void keyboardDidShow(const Rect& /*keyboard*/) {}
    virtual void keyboardWillHide(const Rect& /*keyboard*/) {}
    virtual void keyboardDidHide(const Rect& /*keyboard*/) {}

    virtual void insertText(const std::string& /*text*/) {}
    virtual void deleteBackward() {}
    /** The text being edited, for the shell. */
    virtual std::string getContentText() const { return {}; }
    /** Whether it gives the keyboard up, to another delegate or for good. */
    virtual bool canDetach() { return true; }
    virtual void didDetach() {}
};

/** Hands the shell's keyboard to the delegates. */
class KeyboardDispatcher : public RefObject
{
public:
    static KeyboardDispatcher* shared();

    /** Opens the keyboard for a delegate; false when the one before it keeps it. */
    bool attach(KeyboardDelegate* delegate);
    /** Closes it; false when the delegate was not attached or keeps it. */
    bool detach(KeyboardDelegate* delegate);
    KeyboardDelegate* getAttached() const;

    // From the shell, on the GL thread.
    void insertText(const std::string& text);
    void deleteBackward();
    std::string getContentText() const;
    void keyboardMoved(const Rect& keyboard, bool shown);

private:
    friend class KeyboardDelegate;
    KeyboardDispatcher();
    ~KeyboardDispatcher() override;
    void tell(void (KeyboardDelegate::*call)(const Rect&), const Rect& keyboard);
    struct State;
    State* m_state;
};
