#include "engine/action/CallActions.h"

#include "engine/node/Node.h"

CallAction::CallAction(RefObject* target) : m_held(target)
{
    if (m_held)
        m_held->retain();
}

CallAction::CallAction(const CallAction& other) : ActionInstant(other), m_held(other.getCallTarget())
{
    if (m_held)
        m_held->retain();
}

CallAction::~CallAction()
{
    if (m_held)
        m_held->release();
}

void CallAction::setWaiting(bool waiting)
{
    if (waiting && dynamic_cast<Node*>(m_held))
    {
        m_weak.set(m_held);
        m_held = nullptr;
        m_weak.get()->release();
    }
    else if (!waiting && m_weak.get())
    {
        m_held = m_weak.get();
        m_held->retain();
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
    KeepAlive aliveObject(object);
    const auto handler = m_handler;
    handler(target, object);
}

void ObjectCallback::setObject(RefObject* object)
{
    if (object)
        object->retain();
    if (m_object)
        m_object->release();
    m_object = object;
}
