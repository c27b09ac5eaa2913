/*
 * Routes touches and key clicks to registered delegates. When a touch begins, the uppermost
 * delegate covering it is found, and those drawn below that or carried by moving content drop out;
 * the rest are asked by priority until one claims and swallows the touch. Claims are stored in the
 * handlers and decide who gets the moves and the end, while standard delegates get together what
 * wasn't swallowed. Calls may add or remove delegates, so rounds run over copies, and a handler
 * removed meanwhile is emptied at once but deleted only when the outermost round is over. Keys go
 * through a simpler list, sorted at each click.
 */
#include "engine/input/TouchDispatcher.h"

#include "engine/base/Log.h"
#include "engine/node/Node.h"

#include <algorithm>

namespace
{
bool contains(const TouchSet& touches, const Touch* touch)
{
    return std::find(touches.begin(), touches.end(), touch) != touches.end();
}

/** The delegates of one kind in the order in which they are asked; walked over a copy, as any call may change
 * it. */
using Handlers = std::vector<TouchHandler*>;

TouchHandler* findIn(const Handlers& handlers, const TouchDelegate* delegate)
{
    const auto found = std::find_if(handlers.begin(), handlers.end(),
                                    [&](const TouchHandler* one) { return one->delegate == delegate; });
    return found == handlers.end() ? nullptr : *found;
}

/** Before all others of its priority. */
void place(Handlers& handlers, TouchHandler* handler)
{
    // Lower numbers come first. With 0, 5 and 5 in the list, a new 5 goes to the second place, so
    // among equals the latest is asked first.
    const auto behind =
        std::find_if(handlers.begin(), handlers.end(),
                     [&](const TouchHandler* one) { return one->priority >= handler->priority; });
    handlers.insert(behind, handler);
}

/** From the root of its tree down to the node itself. */
std::vector<const Node*> pathTo(const Node* node)
{
    // Stays empty for null, which is what a delegate that is no node gives.
    std::vector<const Node*> path;
    for (; node; node = node->getParent())
        path.push_back(node);
    std::reverse(path.begin(), path.end());
    return path;
}

/** Whether the node is drawn before the ground, and does not hold it. */
bool isBelow(const Node* node, const std::vector<const Node*>& ground)
{
    const std::vector<const Node*> path = pathTo(node);
    // Finds where the two paths part. With the ground at root, B, P and the node at root, A, X,
    // they part at A and B, and the node is below if A comes before B among the root's children.
    const auto [ours, theirs] = std::mismatch(path.begin(), path.end(), ground.begin(), ground.end());
    // Not below: a delegate that is no node or stands in another tree, one that holds the ground
    // or is the ground, and one that lies inside it.
    if (ours == path.begin() || ours == path.end() || theirs == ground.end())
        return false;
    const auto& siblings = (*ours)->getParent()->getChildren();
    return std::find(siblings.begin(), siblings.end(), *ours) <
           std::find(siblings.begin(), siblings.end(), *theirs);
}

/** The way to the uppermost delegate that covers the touch. */
std::vector<const Node*> groundUnder(Touch* touch, const Handlers& all)
{
    std::vector<const Node*> ground;
    for (const TouchHandler* handler : all)
    {
        const auto* node = dynamic_cast<Node*>(handler->object);
        // Only a node can cover. A later one replaces the ground found so far unless it is drawn
        // below it, so the order of priorities doesn't decide which one wins.
        if (node && handler->delegate->covers(touch) && (ground.empty() || !isBelow(node, ground)))
            ground = pathTo(node);
    }
    return ground;
}

/** The delegates that do not lie below the ground. */
Handlers reachedOver(const std::vector<const Node*>& ground, const Handlers& all)
{
    Handlers reached = all;
    if (!ground.empty())
        std::erase_if(reached, [&](const TouchHandler* handler)
                      { return isBelow(dynamic_cast<Node*>(handler->object), ground); });
    return reached;
}

/** Those that the touch stops. */
std::vector<const Node*> movingUnder(Touch* touch, const Handlers& reached)
{
    std::vector<const Node*> moving;
    for (const TouchHandler* handler : reached)
    {
        // Adds null for a delegate that is no node: the touch then still counts as having stopped
        // something, but nothing is carried by it.
        if (handler->delegate->isStoppedBy(touch))
            moving.push_back(dynamic_cast<Node*>(handler->object));
    }
    return moving;
}

/** The delegates that do not lie in what moves. */
Handlers atRest(const std::vector<const Node*>& moving, Handlers reached)
{
    const auto moves = [&](const Node* node) { return std::ranges::find(moving, node) != moving.end(); };
    const auto isCarried = [&](const TouchHandler* handler)
    {
        const std::vector<const Node*> path = pathTo(dynamic_cast<Node*>(handler->object));
        // What moves is kept itself, even inside another that moves, as it has to get the touch
        // that stops it. With a moving list L and a button in it, the button drops out and L
        // stays.
        return !path.empty() && !moves(path.back()) && std::ranges::any_of(path, moves);
    };
    if (!moving.empty())
        std::erase_if(reached, isCarried);
    return reached;
}
} // namespace

struct TouchDispatcher::State
{
    Handlers targeted;
    Handlers standard;
    Handlers removed; // kept while a walk may still come across them
    // A count, not a flag: a delegate may start another round from within its call, for instance
    // with cancelTouchExcept.
    int walks = 0;
    bool dispatches = true;

    static void forget(RefObject* dying) { TouchDispatcher::shared()->m_state->removeObject(dying); }
    static const Registrations& marks()
    {
        static const Registrations made(forget);
        return made;
    }

    void takeOut(Handlers& handlers, TouchHandler* handler)
    {
        std::erase(handlers, handler);
        // The null delegate tells a round that still has this handler in its copy to skip it.
        handler->delegate = nullptr;
        handler->object = nullptr;
        handler->claimed.clear();
        if (walks)
            removed.push_back(handler);
        else
            delete handler;
    }

    void removeObject(RefObject* dying)
    {
        // Gives no reference back, unlike removeDelegate.
        for (Handlers* handlers : {&targeted, &standard})
        {
            const auto found = std::find_if(handlers->begin(), handlers->end(),
                                            [&](const TouchHandler* one) { return one->object == dying; });
            if (found != handlers->end())
                takeOut(*handlers, *found);
        }
    }

    void forgetTouch(const Touch* touch)
    {
        // Only targeted handlers hold claims.
        for (TouchHandler* handler : targeted)
            std::erase(handler->claimed, touch);
    }
};

namespace
{
/** Keeps handlers that leave during a walk. */
struct Walk
{
    Walk(int& walks, Handlers& removed) : m_walks(walks), m_removed(removed) { ++m_walks; }
    ~Walk()
    {
        // An inner round must not delete handlers that an outer one still has in its copy.
        if (--m_walks)
            return;
        for (TouchHandler* handler : m_removed)
            delete handler;
        m_removed.clear();
    }
    int& m_walks;
    Handlers& m_removed;
};
} // namespace

TouchDispatcher::TouchDispatcher() : m_state(new State) {}

TouchDispatcher::~TouchDispatcher()
{
    delete m_state;
}

TouchDispatcher* TouchDispatcher::shared()
{
    static auto* made = new TouchDispatcher;
    return made;
}

void TouchDispatcher::addTargetedDelegate(TouchDelegate* delegate, int priority, bool swallows)
{
    add(delegate, priority, true, swallows);
}

void TouchDispatcher::addStandardDelegate(TouchDelegate* delegate, int priority)
{
    add(delegate, priority, false, false);
}

void TouchDispatcher::add(TouchDelegate* delegate, int priority, bool targeted, bool swallows)
{
    // A delegate stands in one of the two lists at most. Adding it again changes nothing, neither
    // its priority nor its kind.
    if (!delegate || findIn(m_state->targeted, delegate) || findIn(m_state->standard, delegate))
        return;
    auto* object = dynamic_cast<RefObject*>(delegate);
    if (!object)
    {
        LOG_ERROR("a touch delegate must be a RefObject");
        return;
    }
    // Given back in removeDelegate.
    object->retain();
    State::marks().mark(object);
    place(targeted ? m_state->targeted : m_state->standard,
          new TouchHandler{delegate, object, priority, swallows, {}});
}

void TouchDispatcher::removeDelegate(TouchDelegate* delegate)
{
    if (!delegate)
        return;
    for (Handlers* handlers : {&m_state->targeted, &m_state->standard})
    {
        if (TouchHandler* handler = findIn(*handlers, delegate))
        {
            // Read first, because takeOut empties the handler and may delete it.
            RefObject* object = handler->object;
            m_state->takeOut(*handlers, handler);
            State::marks().unmark(object);
            // Comes last, as it may destroy the object; by then neither the list nor the mark
            // refers to it.
            object->release();
            return;
        }
    }
}

void TouchDispatcher::removeAllDelegates()
{
    // The list is read anew each time, since a release may remove further delegates.
    while (!m_state->targeted.empty())
        removeDelegate(m_state->targeted.back()->delegate);
    while (!m_state->standard.empty())
        removeDelegate(m_state->standard.back()->delegate);
}

void TouchDispatcher::setPriority(int priority, TouchDelegate* delegate)
{
    for (Handlers* handlers : {&m_state->targeted, &m_state->standard})
    {
        TouchHandler* handler = delegate ? findIn(*handlers, delegate) : nullptr;
        // An equal priority leaves the place alone; placing it again would move it before its
        // equals.
        if (!handler || handler->priority == priority)
            continue;
        std::erase(*handlers, handler);
        // The handler itself is moved, so its claims survive. It must be out of the list while its
        // number changes, or the order that place relies on would be broken.
        handler->priority = priority;
        place(*handlers, handler);
    }
}

TouchHandler* TouchDispatcher::findHandler(TouchDelegate* delegate)
{
    // Standard delegates are not found here.
    return delegate ? findIn(m_state->targeted, delegate) : nullptr;
}

void TouchDispatcher::setDispatchEvents(bool dispatch)
{
    m_state->dispatches = dispatch;
}

void TouchDispatcher::touchesBegan(const TouchSet& touches)
{
    // Who does not hear of a touch's beginning hears nothing of it.
    for (Touch* touch : touches)
        touch->m_swallowed = !m_state->dispatches;
    // A touch that begins now stays unheard until its end, even if dispatching is switched on in
    // between: no one has claimed it, and it is marked as swallowed.
    if (!m_state->dispatches)
        return;
    // Lives only for this round; a delegate must not keep the pointer.
    TouchEvent event;
    // Has to exist before the lists are copied, so that the handlers in the copies outlast the
    // round.
    const Walk walk(m_state->walks, m_state->removed);
    for (Touch* touch : touches)
    {
        // Settled before the first call, which may close the popup that hides the others.
        const std::vector<const Node*> ground = groundUnder(touch, m_state->targeted);
        touch->m_swallowed = !ground.empty(); // the standard delegates lie below every ground
        const Handlers reached = reachedOver(ground, m_state->targeted);
        const std::vector<const Node*> moving = movingUnder(touch, reached);
        touch->m_hasStoppedList = !moving.empty();
        for (const TouchHandler* handler : atRest(moving, reached))
        {
            TouchDelegate* delegate = handler->delegate;
            // An earlier call for this touch has removed it.
            if (!delegate)
                continue;
            const KeepAlive kept(handler->object);
            // Read before the call, which may remove the delegate and empty its handler. One that
            // removes itself and claims the touch gets no claim stored, but if it swallows, the
            // round still ends here.
            const bool swallows = handler->swallows;
            if (!delegate->ccTouchBegan(touch, &event))
                continue;
            // It may have left meanwhile, or registered anew; the claim counts all the same.
            TouchHandler* now = findIn(m_state->targeted, delegate);
            if (now && !contains(now->claimed, touch))
                now->claimed.push_back(touch);
            if (swallows)
            {
                touch->m_swallowed = true;
                break;
            }
        }
    }
    // Once for all touches together, after every one of them has been offered to the targeted
    // delegates.
    callStandard(touches, &TouchDelegate::ccTouchesBegan, &event);
}

void TouchDispatcher::touchesMoved(const TouchSet& touches)
{
    follow(touches, &TouchDelegate::ccTouchMoved, &TouchDelegate::ccTouchesMoved, false);
}

void TouchDispatcher::touchesEnded(const TouchSet& touches)
{
    follow(touches, &TouchDelegate::ccTouchEnded, &TouchDelegate::ccTouchesEnded, true);
}

void TouchDispatcher::touchesCancelled(const TouchSet& touches)
{
    follow(touches, &TouchDelegate::ccTouchCancelled, &TouchDelegate::ccTouchesCancelled, true);
}

// Carries moves, ends and cancellations alike: first touch by touch to those who claimed it, then
// as a set to the standard delegates. With last, the claims end too.
void TouchDispatcher::follow(const TouchSet& touches, TouchCall call, TouchesCall callAll, bool last)
{
    if (!m_state->dispatches)
    {
        // Nobody hears of it, but a finger that is gone must not stay claimed.
        if (last)
        {
            for (const Touch* touch : touches)
                m_state->forgetTouch(touch);
        }
        return;
    }
    TouchEvent event;
    const Walk walk(m_state->walks, m_state->removed);
    const Handlers round = m_state->targeted;
    for (Touch* touch : touches)
    {
        for (TouchHandler* handler : round)
        {
            // Read at each step and not from the copy's start: a call before may have removed the
            // handler or cancelled the touch.
            if (!handler->delegate || !contains(handler->claimed, touch))
                continue;
            const KeepAlive kept(handler->object);
            // Before the call, so that a cancellation started from within it doesn't reach this
            // delegate a second time.
            if (last)
                std::erase(handler->claimed, touch);
            (handler->delegate->*call)(touch, &event);
        }
    }
    callStandard(touches, callAll, &event);
    // One that was cancelled from code goes on for those who claim it again, not for the standard delegates.
    for (Touch* touch : touches)
        touch->m_swallowed |= last;
}

// The caller must hold a Walk, since the copied list points to handlers that a call may remove.
void TouchDispatcher::callStandard(const TouchSet& touches, TouchesCall call, TouchEvent* event)
{
    TouchSet left;
    for (Touch* touch : touches)
    {
        if (!touch->m_swallowed)
            left.push_back(touch);
    }
    // Standard delegates are not called with an empty set.
    if (left.empty())
        return;
    const Handlers round = m_state->standard;
    for (const TouchHandler* handler : round)
    {
        if (!handler->delegate)
            continue;
        const KeepAlive kept(handler->object);
        (handler->delegate->*call)(left, event);
    }
}

void TouchDispatcher::cancelTouchExcept(Touch* touch, TouchDelegate* keeper)
{
    // The keeper's claim is taken out so that the cancellation passes it by. If A and B have
    // claimed the touch and A keeps it, B gets ccTouchCancelled and A goes on getting moves. A
    // keeper without a claim gains none.
    TouchHandler* handler = findHandler(keeper);
    const bool claimed = handler && std::erase(handler->claimed, touch);
    touchesCancelled({touch});
    // Searched again, as the calls may have removed the keeper and its handler.
    handler = findHandler(keeper);
    if (claimed && handler)
        handler->claimed.push_back(touch);
}

bool TouchDispatcher::isCovered(Touch* touch) const
{
    // Asks for the present state and leaves the touch as it is, so the answer can differ from the
    // one at its beginning.
    return !groundUnder(touch, m_state->targeted).empty();
}

// Keys

struct KeyDispatcher::State
{
    struct Place
    {
        // Two pointers to one thing: this one is called, the other is counted and kept alive.
        KeyDelegate* delegate;
        RefObject* object;
    };
    std::vector<Place> places; // the latest first

    static void forget(RefObject* dying)
    {
        std::erase_if(KeyDispatcher::shared()->m_state->places,
                      [&](const Place& place) { return place.object == dying; });
    }
    static const Registrations& marks()
    {
        static const Registrations made(forget);
        return made;
    }
    std::vector<Place>::iterator find(const KeyDelegate* delegate)
    {
        // Compares addresses only, so it can be asked for a delegate that no longer exists.
        return std::find_if(places.begin(), places.end(),
                            [&](const Place& place) { return place.delegate == delegate; });
    }
};

KeyDispatcher::KeyDispatcher() : m_state(new State) {}

KeyDispatcher::~KeyDispatcher()
{
    delete m_state;
}

KeyDispatcher* KeyDispatcher::shared()
{
    static auto* made = new KeyDispatcher;
    return made;
}

void KeyDispatcher::addDelegate(KeyDelegate* delegate)
{
    if (!delegate || m_state->find(delegate) != m_state->places.end())
        return;
    auto* object = dynamic_cast<RefObject*>(delegate);
    if (!object)
    {
        LOG_ERROR("a key delegate must be a RefObject");
        return;
    }
    object->retain();
    State::marks().mark(object);
    // In front, which puts the latest first among equal priorities at a click.
    m_state->places.insert(m_state->places.begin(), {delegate, object});
}

void KeyDispatcher::removeDelegate(KeyDelegate* delegate)
{
    const auto found = m_state->find(delegate);
    if (found == m_state->places.end())
        return;
    // Copied before erase makes the iterator invalid.
    RefObject* object = found->object;
    m_state->places.erase(found);
    State::marks().unmark(object);
    object->release();
}

bool KeyDispatcher::backClicked()
{
    return click(&KeyDelegate::keyBackClicked);
}

bool KeyDispatcher::menuClicked()
{
    return click(&KeyDelegate::keyMenuClicked);
}

bool KeyDispatcher::click(void (KeyDelegate::*call)())
{
    std::vector<State::Place> round = m_state->places;
    // Priorities are asked at each click, so they may change without registering anew. If A with
    // 0, then B and C with 1 were added, the list is C, B, A and the round A, C, B.
    std::stable_sort(round.begin(), round.end(),
                     [](const State::Place& a, const State::Place& b)
                     { return a.delegate->getPriority() < b.delegate->getPriority(); });
    bool heard = false;
    for (const State::Place& place : round)
    {
        // Removed by an earlier call of this round; its pointer must not be used.
        if (m_state->find(place.delegate) == m_state->places.end())
            continue;
        const KeepAlive kept(place.object);
        heard = true;
        // Asked before the call, which may change the delegate's state and with it the answer.
        const bool swallows = place.delegate->isClickSwallowed();
        (place.delegate->*call)();
        if (swallows)
            break;
    }
    // True when at least one delegate was called, whether it swallowed the click or not.
    return heard;
}
