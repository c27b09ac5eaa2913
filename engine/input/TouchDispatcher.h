#pragma once

#include "engine/base/RefObject.h"
#include "engine/input/TouchDelegate.h"

#include <vector>

/** A targeted delegate's place in the dispatcher. */
struct TouchHandler
{
    TouchDelegate* delegate = nullptr;
    RefObject* object = nullptr; // the same thing, retained while registered
    int priority = 0;
    bool swallows = false;
    std::vector<Touch*> claimed; // editable: what is taken out gets no further call, what is put in does
};

/**
 * Hands touches to delegates: lower priority number first; at equal priority the one registered last.
 * Claiming and swallowing are separate: only a claim by a swallowing delegate hides the touch from later
 * ones. What lies below a delegate that covers the touch, as a popup's ground does, is not asked at all, nor
 * is what lies in a list that the touch stops; the priorities order what is left.
 */
class TouchDispatcher : public RefObject
{
public:
    static TouchDispatcher* shared();

    /** The delegate must be a RefObject; it is retained until removed. Adding it again does nothing. */
    void addTargetedDelegate(TouchDelegate* delegate, int priority, bool swallows);
    void addStandardDelegate(TouchDelegate* delegate, int priority);
    void removeDelegate(TouchDelegate* delegate);
    void removeAllDelegates();
    /** Registers the delegate anew at that priority; an equal value does nothing. */
    void setPriority(int priority, TouchDelegate* delegate);
    /** Null when not registered as a targeted delegate; valid until it is removed. */
    TouchHandler* findHandler(TouchDelegate* delegate);
    /** Ends one touch for every delegate but one, with a cancelled call. */
    void cancelTouchExcept(Touch* touch, TouchDelegate* keeper);
    /** Whether a delegate hides it from what lies below, as a popup's ground does. */
    bool isCovered(Touch* touch) const;

    /** The whole dispatch on or off. */
    void setDispatchEvents(bool dispatch);

    void touchesBegan(const TouchSet& touches);
    void touchesMoved(const TouchSet& touches);
    void touchesEnded(const TouchSet& touches);
    void touchesCancelled(const TouchSet& touches);

private:
    using TouchCall = void (TouchDelegate::*)(Touch*, TouchEvent*);
    using TouchesCall = void (TouchDelegate::*)(const TouchSet&, TouchEvent*);

    TouchDispatcher();
    ~TouchDispatcher() override;
    void add(TouchDelegate* delegate, int priority, bool targeted, bool swallows);
    void follow(const TouchSet& touches, TouchCall call, TouchesCall callAll, bool last);
    void callStandard(const TouchSet& touches, TouchesCall call, TouchEvent* event);
    struct State;
    State* m_state;
};

class KeyDispatcher : public RefObject
{
public:
    static KeyDispatcher* shared();

    void addDelegate(KeyDelegate* delegate); // retained until removed
    void removeDelegate(KeyDelegate* delegate);
    /** True when some delegate heard it. */
    bool backClicked();
    bool menuClicked();

private:
    KeyDispatcher();
    ~KeyDispatcher() override;
    bool click(void (KeyDelegate::*call)());
    struct State;
    State* m_state;
};
