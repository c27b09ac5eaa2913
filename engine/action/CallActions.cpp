/*
 * Carries out call actions: `execute()` calls a stored member function on the target, with the
 * running node, a data pointer or a held object where the kind asks for it. Base and subclasses
 * share the target, which is held strongly, or only weakly while the action waits and the target
 * is a node. `getCallTarget()` hides which of the two applies.
 */
#include "engine/action/CallActions.h"

#include "engine/node/Node.h"

CallAction::CallAction(RefObject* target) : m_held(target) {}

// Asks for the target instead of copying the references, so the copy of a waiting action holds its
// target strongly again.
CallAction::CallAction(const CallAction& other) : ActionInstant(other), m_held(other.getCallTarget()) {}

void CallAction::setWaiting(bool waiting)
{
    if (waiting && dynamic_cast<Node*>(m_held.getObject()))
    {
        // The weak reference is taken first, because giving up the strong one may end the node.
        m_weak.set(m_held);
        m_held = nullptr;
    }
    else if (!waiting && m_weak.get())
    {
        m_held = m_weak.get();
        m_weak.set(nullptr);
    }
}

// The called function may end the action itself: nothing of it is touched afterwards.

VoidCallback* VoidCallback::create(RefObject* target, Handler<> handler)
{
    return autoreleased(new VoidCallback(target, handler));
}

void VoidCallback::execute()
{
    RefObject* const target = getCallTarget();
    KeepAlive alive(target);
    // A local copy, since the action and its member may be gone while the function still runs.
    const auto handler = m_handler;
    handler(target);
}

NodeCallback* NodeCallback::create(RefObject* target, Handler<Node*> handler)
{
    return autoreleased(new NodeCallback(target, handler));
}

void NodeCallback::execute()
{
    RefObject* const target = getCallTarget();
    KeepAlive alive(target);
    const auto handler = m_handler;
    handler(target, getTarget());
}

NodeDataCallback* NodeDataCallback::create(RefObject* target, Handler<Node*, void*> handler, void* data)
{
    return autoreleased(new NodeDataCallback(target, handler, data));
}

void NodeDataCallback::execute()
{
    RefObject* const target = getCallTarget();
    KeepAlive alive(target);
    const auto handler = m_handler;
    handler(target, getTarget(), m_data);
}

ObjectCallback* ObjectCallback::create(RefObject* target, Handler<RefObject*> handler, RefObject* object)
{
    return autoreleased(new ObjectCallback(target, handler, object));
}

void ObjectCallback::execute()
{
    RefObject* const target = getCallTarget();
    RefObject* const object = getObject();
    KeepAlive alive(target);
    // The action's own hold on the argument may end with the action, so the call keeps it too.
    KeepAlive aliveObject(object);
    const auto handler = m_handler;
    handler(target, object);
}
