/*
 * Queues call actions under a lock and lets the scheduler run them, with its update paused while
 * the queue is empty.
 */
#include "Ext/CCAsyncTask.h"

#include "Ext/CCSafeObject.h"
#include "engine/action/CallActions.h"
#include "engine/base/GLThread.h"
#include "engine/base/ValueArray.h"
#include "engine/director/Scheduler.h"

CCAsyncTask* CCAsyncTask::sharedTaskManager()
{
    static auto* manager = new CCAsyncTask;
    return manager;
}

CCAsyncTask::CCAsyncTask() : m_tasks(new ValueArray)
{
    Scheduler::shared()->scheduleUpdate(this, 0, true, Scheduler::weak);
}

CCAsyncTask::~CCAsyncTask()
{
    Scheduler::shared()->unscheduleUpdate(this);
    m_tasks->release();
}

void CCAsyncTask::push(CallAction* action)
{
    const std::lock_guard lock(m_lock);
    // Only the step from empty to filled needs to wake the update, so the count is read before the
    // action is added.
    if (m_tasks->count() == 0)
        GLThread::runOrPost([this] { Scheduler::shared()->resumeTarget(this); });
    m_tasks->add(action);
}

void CCAsyncTask::update(float)
{
    // Holds a reference of its own, since removing the action from the list gives up the list's.
    CCSafeObject<CallAction> action;
    {
        const std::lock_guard lock(m_lock);
        if (m_tasks->count() > 0)
        {
            action = static_cast<CallAction*>(m_tasks->first());
            m_tasks->removeAt(0);
        }
        if (m_tasks->count() == 0)
            Scheduler::shared()->pauseTarget(this);
    }
    // Run after the lock is released: an action that pushes another would otherwise wait for a
    // mutex its own thread holds.
    if (action)
        action->execute();
}
