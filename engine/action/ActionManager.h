#pragma once

#include "engine/base/RefObject.h"

#include <unordered_map>
#include <vector>

class Action;
class Node;

/**
 * Steps the actions of all nodes, in the order in which they were started. Actions may be added and removed
 * inside any of them: what was removed gets no further step, what was added is served from the next frame on.
 * Holds actions, never nodes; a node's end ends its actions.
 */
class ActionManager : public RefObject
{
public:
    static ActionManager* shared();

    /** Starts it. A node that already has waiting actions keeps the new one waiting too. */
    void addAction(Action* action, Node* target, bool paused);
    void removeAction(Action* action);
    void removeActionByTag(int tag, Node* target);
    void removeAllActionsFromTarget(Node* target);

    /** Null when there is none. */
    Action* getActionByTag(int tag, Node* target) const;
    unsigned numberOfRunningActionsInTarget(Node* target) const;

    /** For the actions that the node has now. */
    void pauseTarget(Node* target);
    void resumeTarget(Node* target);

    /** One frame; called by the director after the scheduler. */
    void update(float seconds) override;
    /** Whether the action being stepped was removed by its own step. */
    bool isCurrentRemoved() const { return m_currentRemoved; }

private:
    struct Slot
    {
        Action* action; // null: removed
        Node* node;
        bool paused;
    };
    struct Group // what one node runs, linked through the actions
    {
        Action* first = nullptr;
        bool paused = false;
    };

    ActionManager() = default;
    void stepSlot(size_t index, float seconds);
    static const Registrations& registrations();
    void forget(RefObject* target);
    void drop(Action* action);
    void leaveSlot(Action* action);
    void letGo(Action* action);
    void setPaused(Node* target, bool paused);
    void closeGaps();

    std::vector<Slot> m_slots;
    std::unordered_map<const RefObject*, Group> m_groups;
    Action* m_current = nullptr;
    bool m_currentRemoved = false;
    bool m_gaps = false;
};
