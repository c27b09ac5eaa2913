#pragma once

#include "Ext/ZVHttpRequest.h"
#include "Ext/ZVHttpResponse.h"

#include <memory>

/**
 * Posts data to the game's web gateway: one request after the other on its own thread, each answered on the
 * GL thread, at most one a frame.
 */
class ZVHttpClient : public RefObject
{
public:
    static ZVHttpClient* getInstance();
    /** Waits for the worker; what is not answered yet never will be. */
    static void destroyInstance();

    /** Keeps the request until it was answered. */
    void send(ZVHttpRequest* request);
    /** Requests sent and not answered yet. */
    int getRequestQueueSize() const { return m_pending; }

    /** Seconds. */
    static int getTimeoutForConnect() { return 30; }
    static int getTimeoutForRead() { return 60; }
    /** Whether connections stay open from one request to the next; at first they do. */
    virtual bool getUsePersistConnection() const;
    virtual void setUsePersistConnection(bool persist);

    void dispatchResponseCallbacks(float seconds);

private:
    ZVHttpClient();
    ~ZVHttpClient() override;
    void lazyInitThreadSemphore();

    struct Worker;
    std::unique_ptr<Worker> m_worker;
    int m_pending = 0;
};
