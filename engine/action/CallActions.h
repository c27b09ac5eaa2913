#pragma once

#include "engine/action/Action.h"
#include "engine/base/Handler.h"
#include "engine/base/Ref.h"
#include "engine/base/WeakNode.h"

/**
 * Calls a member function of a target. A call action holds its target and argument, works as a step of a
 * sequence and, by `execute()`, without any node.
 */
class CallAction : public ActionInstant
{
public:
    virtual void execute() = 0;
    void update(float /*share*/) override { execute(); }

    /** Whom it calls; null when that was a node that ended while the action waited off stage. */
    RefObject* getCallTarget() const { return m_held ? m_held.getObject() : m_weak.get(); }
    void setWaiting(bool waiting) override;

protected:
    explicit CallAction(RefObject* target);
    CallAction(const CallAction& other);

private:
    Ref<RefObject> m_held;
    WeakObject m_weak;
};

/** `void Target::function()` */
class VoidCallback : public CallAction
{
public:
    static VoidCallback* create(RefObject* target, Handler<> handler);
    VoidCallback(RefObject* target, Handler<> handler) : CallAction(target), m_handler(handler) {}
    void execute() override;
    VoidCallback* copy() const override { return new VoidCallback(*this); }

private:
    Handler<> m_handler;
};

/** `void Target::function(Node* node)`: the node that runs the action, null without one. */
class NodeCallback : public CallAction
{
public:
    static NodeCallback* create(RefObject* target, Handler<Node*> handler);
    NodeCallback(RefObject* target, Handler<Node*> handler) : CallAction(target), m_handler(handler) {}
    void execute() override;
    NodeCallback* copy() const override { return new NodeCallback(*this); }

private:
    Handler<Node*> m_handler;
};

/** `void Target::function(Node* node, void* data)`; the data is the caller's own. */
class NodeDataCallback : public CallAction
{
public:
    static NodeDataCallback* create(RefObject* target, Handler<Node*, void*> handler, void* data);
    NodeDataCallback(RefObject* target, Handler<Node*, void*> handler, void* data)
        : CallAction(target), m_handler(handler), m_data(data)
    {
    }
    void execute() override;
    NodeDataCallback* copy() const override { return new NodeDataCallback(*this); }
    void* getData() const { return m_data; }
    void setData(void* data) { m_data = data; }

private:
    Handler<Node*, void*> m_handler;
    void* m_data;
};

/** `void Target::function(RefObject* object)` with an argument that it holds. */
class ObjectCallback : public CallAction
{
public:
    static ObjectCallback* create(RefObject* target, Handler<RefObject*> handler,
                                  RefObject* object = nullptr);
    ObjectCallback(RefObject* target, Handler<RefObject*> handler, RefObject* object = nullptr)
        : CallAction(target), m_handler(handler), m_object(object)
    {
    }
    void execute() override;
    ObjectCallback* copy() const override { return new ObjectCallback(*this); }
    RefObject* getObject() const { return m_object; }
    void setObject(RefObject* object) { m_object = object; }

private:
    Handler<RefObject*> m_handler;
    Ref<RefObject> m_object;
};
