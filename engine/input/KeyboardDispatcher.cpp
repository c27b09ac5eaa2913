/*
 * Shares the shell's keyboard among delegates. Each one enters a list when constructed and leaves
 * it when destroyed, and at most one of them is attached. Attaching and detaching open and close
 * the keyboard of the view. Typed text goes to the attached delegate alone, while the keyboard's
 * movements are told to all in the list.
 */
#include "engine/input/KeyboardDispatcher.h"

#include "engine/platform/View.h"

#include <algorithm>
#include <vector>

struct KeyboardDispatcher::State
{
    std::vector<KeyboardDelegate*> live;
    KeyboardDelegate* attached = nullptr;
};

KeyboardDelegate::KeyboardDelegate()
{
    KeyboardDispatcher::shared()->m_state->live.push_back(this);
}

KeyboardDelegate::~KeyboardDelegate()
{
    KeyboardDispatcher::State& state = *KeyboardDispatcher::shared()->m_state;
    std::erase(state.live, this);
    // No didDetach here: the derived part has already ended, so only the empty one of this class
    // would run.
    if (state.attached == this)
    {
        state.attached = nullptr;
        View::shared()->setKeyboardOpen(false);
    }
}

KeyboardDispatcher::KeyboardDispatcher() : m_state(new State) {}

KeyboardDispatcher::~KeyboardDispatcher()
{
    delete m_state;
}

KeyboardDispatcher* KeyboardDispatcher::shared()
{
    static auto* made = new KeyboardDispatcher;
    return made;
}

bool KeyboardDispatcher::attach(KeyboardDelegate* delegate)
{
    KeyboardDelegate* before = m_state->attached;
    if (before != delegate)
    {
        // A refusal leaves everything as it was, the keyboard included.
        if (before && !before->canDetach())
            return false;
        // Set before didDetach, so that the old delegate already finds the new one attached.
        m_state->attached = delegate;
        if (before)
            before->didDetach();
    }
    // Also when it was attached: the player may have closed the keyboard.
    View::shared()->setKeyboardOpen(true);
    return true;
}

bool KeyboardDispatcher::detach(KeyboardDelegate* delegate)
{
    if (!delegate || m_state->attached != delegate || !delegate->canDetach())
        return false;
    // Cleared and closed before the call: a delegate attached from within didDetach keeps its open
    // keyboard.
    m_state->attached = nullptr;
    View::shared()->setKeyboardOpen(false);
    delegate->didDetach();
    return true;
}

KeyboardDelegate* KeyboardDispatcher::getAttached() const
{
    return m_state->attached;
}

void KeyboardDispatcher::insertText(const std::string& text)
{
    const KeepAlive kept(dynamic_cast<RefObject*>(m_state->attached));
    if (m_state->attached && !text.empty())
        m_state->attached->insertText(text);
}

void KeyboardDispatcher::deleteBackward()
{
    const KeepAlive kept(dynamic_cast<RefObject*>(m_state->attached));
    if (m_state->attached)
        m_state->attached->deleteBackward();
}

std::string KeyboardDispatcher::getContentText() const
{
    return m_state->attached ? m_state->attached->getContentText() : std::string();
}

void KeyboardDispatcher::keyboardMoved(const Rect& keyboard, bool shown)
{
    // The first round reaches the whole list before the second starts.
    tell(shown ? &KeyboardDelegate::keyboardWillShow : &KeyboardDelegate::keyboardWillHide, keyboard);
    tell(shown ? &KeyboardDelegate::keyboardDidShow : &KeyboardDelegate::keyboardDidHide, keyboard);
}

void KeyboardDispatcher::tell(void (KeyboardDelegate::*call)(const Rect&), const Rect& keyboard)
{
    // A copy, as a call may create or destroy delegates. New ones miss this round.
    const std::vector<KeyboardDelegate*> round = m_state->live;
    for (KeyboardDelegate* delegate : round)
    {
        // Looks only for the address, since the delegate may have been destroyed earlier in the
        // round.
        if (std::find(m_state->live.begin(), m_state->live.end(), delegate) == m_state->live.end())
            continue;
        const KeepAlive kept(dynamic_cast<RefObject*>(delegate));
        (delegate->*call)(keyboard);
    }
}
