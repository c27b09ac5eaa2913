#pragma once

#include "Ext/CCPThread.h"
#include "engine/base/Handler.h"

/**
 * Runs member functions elsewhere: on one of four workers in turn, on a fifth one, or on the GL thread at the
 * end of the frame. Target and argument live until the call has run.
 */
class CCThreadManager : public RefObject
{
public:
    static CCThreadManager* getInstance();

    /** From the GL thread only. */
    void runInNewThread(RefObject* target, NoticeHandler function, RefObject* argument = nullptr);
    void runInNetThread(RefObject* target, NoticeHandler function, RefObject* argument = nullptr);
    /** From any thread. */
    void runInMainThread(RefObject* target, NoticeHandler function, RefObject* argument = nullptr);

private:
    struct ThreadInvoker;

    CCThreadManager();
    static void post(CCPThread* thread, int id, ThreadInvoker* call);
    bool handleThreadMessage(CCMessage message);

    static constexpr int threadCount = 5;
    CCPThread* m_threads[threadCount];
    unsigned m_calls = 0;
};
