#include "engine/action/CallActions.h"

void LooseRef::set(RefObject* object)
{
    if (object)
        object->retain();
    RefObject* const before = m_held;
    m_held = object;
    m_weak.set(nullptr);
    if (before)
        before->release();
}

void LooseRef::letGoOf(RefObject* object)
{
    if (!m_held || m_held != object)
        return;
    m_weak.set(object);
    m_held = nullptr;
    object->release();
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

void ObjectCallback::letGoOf(RefObject* node)
{
    CallAction::letGoOf(node);
    m_object.letGoOf(node);
}
