#pragma once

#include "engine/base/RefObject.h"

#include <mutex>

class CallAction;
class ValueArray;

/** Runs call actions on the GL thread, one a frame, in the order in which any thread gave them. */
class CCAsyncTask : public RefObject
{
public:
    static CCAsyncTask* sharedTaskManager();
    ~CCAsyncTask() override;

    void push(CallAction* action);
    void update(float seconds) override;

private:
    CCAsyncTask();

    ValueArray* m_tasks;
    std::mutex m_lock;
};
