#pragma once

#include "engine/action/Action.h"
#include "engine/base/Ref.h"

#include <vector>

class ValueArray;

/** An action that another one is made of: held by it, copied with it. */
class ActionPart
{
public:
    /** Null stands still for no time. */
    explicit ActionPart(FiniteTimeAction* action);
    ActionPart(const ActionPart& other);
    ActionPart(ActionPart&& other) noexcept = default;
    ActionPart& operator=(const ActionPart&) = delete;

    FiniteTimeAction* get() const { return m_action; }
    FiniteTimeAction* operator->() const { return m_action; }

private:
    Ref<FiniteTimeAction> m_action;
};

/**
 * One after the other. All steps that fall due in a frame are done in it, also when one of them removes the
 * node. A step reads the node's state when its turn comes.
 */
class Sequence : public ActionInterval
{
public:
    template <class... More>
    static Sequence* create(FiniteTimeAction* first, More*... more)
    {
        return create(std::vector<FiniteTimeAction*>{first, more...});
    }
    static Sequence* create(const std::vector<FiniteTimeAction*>& actions);
    static Sequence* create(const ValueArray* actions);

    explicit Sequence(const std::vector<FiniteTimeAction*>& actions);
    void startWithTarget(Node* target) override;
    void update(float share) override;
    void stop() override;
    Sequence* copy() const override { return new Sequence(*this); }
    ActionInterval* reverse() const override;
    void setWaiting(bool waiting) override;

private:
    std::vector<ActionPart> m_actions;
    double m_begin = 0; // of the current one
    size_t m_index = 0;
    bool m_started = false; // the current one
};

/** All at once; lasts as long as the longest. */
class Spawn : public ActionInterval
{
public:
    template <class... More>
    static Spawn* create(FiniteTimeAction* first, More*... more)
    {
        return create(std::vector<FiniteTimeAction*>{first, more...});
    }
    static Spawn* create(const std::vector<FiniteTimeAction*>& actions);
    static Spawn* create(const ValueArray* actions);

    explicit Spawn(const std::vector<FiniteTimeAction*>& actions);
    void startWithTarget(Node* target) override;
    void update(float share) override;
    void stop() override;
    Spawn* copy() const override { return new Spawn(*this); }
    ActionInterval* reverse() const override;
    void setWaiting(bool waiting) override;

private:
    std::vector<ActionPart> m_actions;
    std::vector<bool> m_finished;
};

class Repeat : public ActionInterval
{
public:
    static Repeat* create(FiniteTimeAction* action, unsigned times);

    Repeat(FiniteTimeAction* action, unsigned times);
    void startWithTarget(Node* target) override;
    void update(float share) override;
    void stop() override;
    Repeat* copy() const override { return new Repeat(*this); }
    ActionInterval* reverse() const override;
    void setWaiting(bool waiting) override;

private:
    ActionPart m_action;
    unsigned m_times;
    unsigned m_done = 0;
    bool m_started = false; // the round
};

/** Until it is stopped. As a part of another action it counts with one round. */
class RepeatForever : public ActionInterval
{
public:
    static RepeatForever* create(ActionInterval* action);

    explicit RepeatForever(ActionInterval* action);
    void startWithTarget(Node* target) override;
    void step(float seconds) override;
    void update(float share) override;
    void stop() override;
    bool isDone() const override { return false; }
    RepeatForever* copy() const override { return new RepeatForever(*this); }
    ActionInterval* reverse() const override;
    void setWaiting(bool waiting) override;

private:
    ActionInterval* action() const { return static_cast<ActionInterval*>(m_action.get()); }
    ActionPart m_action;
};
