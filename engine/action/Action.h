#pragma once

#include "engine/base/RefObject.h"

class Node;

/**
 * Something that a node does, step by step. `Node::runAction` starts it; it waits while the node is off
 * stage, ends with the node's clean-up, and never keeps the node alive. One action runs on one node at a
 * time. Stopped from outside it is simply dropped: `stop` is only called at its own end.
 */
class Action : public RefObject
{
public:
    static constexpr int invalidTag = -1;

    Action() = default;
    /** A copy has the tag, and runs nowhere yet. */
    Action(const Action& other) : RefObject(other), m_tag(other.m_tag) {}
    Action& operator=(const Action&) = delete;

    /** Called when it begins, on each repeat again: the place to read the node's state. */
    virtual void startWithTarget(Node* target) { m_target = target; }
    /** One frame. */
    virtual void step(float seconds) = 0;
    virtual bool isDone() const = 0;
    virtual void stop() { m_target = nullptr; }
    /** Sets the node to a point between the action's beginning, 0, and its end, 1. */
    void update(float /*share*/) override {}

    /** With one reference of the caller's; null for a class that does not override it. */
    Action* copy() const override { return nullptr; }

    /** Null when it runs nowhere. */
    Node* getTarget() const { return m_target; }
    int getTag() const { return m_tag; }
    void setTag(int tag) { m_tag = tag; }
    bool isRunning() const { return m_slot >= 0; }

    /** While the node is off stage, nobody may end the action: it must not keep the nodes alive that it
     * calls. */
    virtual void setWaiting(bool /*waiting*/) {}

private:
    friend class ActionManager;

    Node* m_target = nullptr;
    Action* m_nextOnNode = nullptr;
    int m_tag = invalidTag;
    int m_slot = -1;
};

/** An action with an end, fit for sequences. */
class FiniteTimeAction : public Action
{
public:
    explicit FiniteTimeAction(float duration = 0) { setDuration(duration); }

    float getDuration() const { return m_duration; }
    /** Autoreleased. What cannot go back stands still for the same time. */
    virtual FiniteTimeAction* reverse() const;

protected:
    void setDuration(float duration) { m_duration = duration > 0 ? duration : 0; }
    /** Times are sums and shares of floats: what is due this frame must not slip to the next by rounding. */
    static bool hasReached(double time, double end) { return time >= end * (1 - 2e-7); }

private:
    float m_duration = 0;
};

/** Done as soon as it is stepped, by `update`. */
class ActionInstant : public FiniteTimeAction
{
public:
    void step(float seconds) override;
    bool isDone() const override { return true; }
    /** A copy, unless there is an opposite. */
    FiniteTimeAction* reverse() const override;
};

/**
 * Lasts its duration, 0 being legal. Derive from it, override `update` (0 to 1), and `startWithTarget`,
 * `stop`, `copy` and `reverse` as needed. Its first step stands at 0, however long the frame was that started
 * it.
 */
class ActionInterval : public FiniteTimeAction
{
public:
    explicit ActionInterval(float duration = 0) : FiniteTimeAction(duration) {}
    ActionInterval(const ActionInterval& other) : FiniteTimeAction(other) {}
    bool initWithDuration(float duration);

    double getElapsed() const { return m_elapsed > 0 ? m_elapsed : 0; }
    void startWithTarget(Node* target) override;
    void step(float seconds) override;
    bool isDone() const override { return hasReached(m_elapsed, getDuration()); }
    ActionInterval* reverse() const override;

private:
    double m_elapsed = -1; // below 0: not stepped yet
};

template <class T>
T* autoreleased(T* object)
{
    object->autorelease();
    return object;
}
