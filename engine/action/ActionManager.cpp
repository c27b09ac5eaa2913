/*
 * Runs actions from one list of slots in starting order, while a second structure links the
 * actions of each node for lookup, pausing and removal. Since actions may change both during their
 * own step, removal only empties a slot, and the gaps are closed once the outermost `update` has
 * finished. The reference taken in `addAction` is given back in `letGo`, which puts this off for
 * the action being stepped.
 */
#include "engine/action/ActionManager.h"

#include "engine/action/Action.h"
#include "engine/base/Log.h"
#include "engine/node/Node.h"

const Registrations& ActionManager::registrations()
{
    // A node is marked from its first action to its last, and this callback then drops whatever it
    // still runs.
    static const Registrations marks([](RefObject* target) { shared()->forget(target); });
    return marks;
}

ActionManager* ActionManager::shared()
{
    static auto* const manager = new ActionManager();
    return manager;
}

void ActionManager::addAction(Action* action, Node* target, bool paused)
{
    if (!action || !target || action->isRunning())
    {
        LOG_WARN("cannot run %s", !action   ? "a null action"
                                  : !target ? "an action on no node"
                                            : "an action twice");
        return;
    }
    const auto [entry, isFirst] = m_groups.try_emplace(target);
    if (isFirst)
    {
        entry->second.paused = paused;
        registrations().mark(target);
    }
    // Follows the links themselves rather than the actions, so an empty group needs no special
    // case.
    Action** last = &entry->second.first;
    while (*last)
        last = &(*last)->m_nextOnNode;
    *last = action;
    action->m_nextOnNode = nullptr;
    action->m_slot = static_cast<int>(m_slots.size());
    m_slots.push_back({action, target, entry->second.paused});
    action->retain();
    action->letGoOf(target);
    // Comes last, with slot and links complete, because the action may start or remove others
    // here.
    action->startWithTarget(target);
}

void ActionManager::removeAction(Action* action)
{
    if (action && action->isRunning())
        drop(action);
}

void ActionManager::removeActionByTag(int tag, Node* target)
{
    removeAction(getActionByTag(tag, target));
}

void ActionManager::removeAllActionsFromTarget(Node* target)
{
    forget(target);
}

/** The target may be half destroyed: only its address counts. */
void ActionManager::forget(RefObject* target)
{
    const auto group = m_groups.find(target);
    if (group == m_groups.end())
        return;
    Action* actions = group->second.first;
    // The group goes first, so that whatever the releases below set off no longer finds these
    // actions under the node.
    m_groups.erase(group);
    registrations().unmark(target);
    // Letting go of one can end others: all must have left before.
    for (Action* action = actions; action; action = action->m_nextOnNode)
        leaveSlot(action);
    while (actions)
    {
        Action* const action = actions;
        // Read before `letGo`, which may destroy the action.
        actions = action->m_nextOnNode;
        letGo(action);
    }
}

Action* ActionManager::getActionByTag(int tag, Node* target) const
{
    const auto group = m_groups.find(target);
    // Actions without a tag all carry `invalidTag`; asking for it finds none rather than the first
    // of them.
    if (group == m_groups.end() || tag == Action::invalidTag)
        return nullptr;
    Action* action = group->second.first;
    while (action && action->m_tag != tag)
        action = action->m_nextOnNode;
    return action;
}

unsigned ActionManager::numberOfRunningActionsInTarget(Node* target) const
{
    unsigned count = 0;
    const auto group = m_groups.find(target);
    for (const Action* action = group == m_groups.end() ? nullptr : group->second.first; action;
         action = action->m_nextOnNode)
        ++count;
    return count;
}

void ActionManager::pauseTarget(Node* target)
{
    setPaused(target, true);
}

void ActionManager::resumeTarget(Node* target)
{
    setPaused(target, false);
}

void ActionManager::setPaused(Node* target, bool paused)
{
    const auto group = m_groups.find(target);
    if (group == m_groups.end() || group->second.paused == paused)
        return;
    // The group's flag is for actions added later, those of the slots are what `update` looks at.
    group->second.paused = paused;
    for (const Action* action = group->second.first; action; action = action->m_nextOnNode)
        m_slots[static_cast<size_t>(action->m_slot)].paused = paused;
}

void ActionManager::update(float seconds)
{
    // An action may call `update` itself. The inner call must not close gaps, as the outer loop
    // still counts by index.
    const bool isOutermost = !m_current;
    // Fixed beforehand: with 3 slots, an action started during the pass gets index 3 and waits for
    // the next one.
    const size_t count = m_slots.size();
    for (size_t i = 0; i < count; ++i)
    {
        if (m_slots[i].action && !m_slots[i].paused)
            stepSlot(i, seconds);
    }
    if (m_gaps && isOutermost)
        closeGaps();
}

// Steps one action while `m_current` names it, and saves the outer values because calls can nest.
// Whether it is removed by its own step, by its `stop` or by its normal end, `m_currentRemoved`
// becomes true and the release waits until here, when no code of the action is running any more.
void ActionManager::stepSlot(size_t index, float seconds)
{
    Action* const action = m_slots[index].action;
    // The step may remove the node from its parent; it has to last until the step is over.
    KeepAlive node(m_slots[index].node);
    Action* const outer = m_current;
    const bool isOuterRemoved = m_currentRemoved;
    m_current = action;
    m_currentRemoved = false;

    action->step(seconds);
    if (!m_currentRemoved && action->isDone())
    {
        action->stop();
        if (!m_currentRemoved)
            drop(action);
    }
    const bool isRemoved = m_currentRemoved;
    m_current = outer;
    m_currentRemoved = isOuterRemoved;
    if (isRemoved)
        letGo(action);
}

// Takes a running action out of its node's links, and the node out of the map with its last
// action. The action must have a slot, since the node is found through it.
void ActionManager::drop(Action* action)
{
    Node* const target = m_slots[static_cast<size_t>(action->m_slot)].node;
    const auto group = m_groups.find(target);
    Action** link = &group->second.first;
    while (*link != action)
        link = &(*link)->m_nextOnNode;
    *link = action->m_nextOnNode;
    if (!group->second.first)
    {
        m_groups.erase(group);
        registrations().unmark(target);
    }
    leaveSlot(action);
    letGo(action);
}

void ActionManager::leaveSlot(Action* action)
{
    // Emptied, not erased: the slot numbers in the other actions and the index of a running
    // `update` stay right.
    m_slots[static_cast<size_t>(action->m_slot)] = {nullptr, nullptr, false};
    m_gaps = true;
    action->m_slot = -1;
}

void ActionManager::letGo(Action* action)
{
    if (action == m_current)
    {
        m_currentRemoved = true; // it is let go again after its step
        return;
    }
    // An action started again within its own step already has its new target, which must stay;
    // only the reference of the former run is given back.
    if (!action->isRunning())
        action->m_target = nullptr;
    action->release();
}

// Moves the slots together in their order and renumbers the actions: A, gap, B, gap, C become 0, 1
// and 2. The place written to never overtakes the one being read.
void ActionManager::closeGaps()
{
    size_t kept = 0;
    for (const Slot& slot : m_slots)
    {
        if (!slot.action)
            continue;
        slot.action->m_slot = static_cast<int>(kept);
        m_slots[kept++] = slot;
    }
    m_slots.resize(kept);
    m_gaps = false;
}
