#pragma once

#include "engine/base/RefObject.h"

#include <atomic>

class HttpRequest;

/**
 * Sends requests one after the other on its own thread. Each is answered through its handler, on the GL
 * thread in a later frame, in the order of sending, whether it succeeded or not.
 */
class HttpClient : public RefObject
{
public:
    static HttpClient* shared();
    /** Another one: a server of pictures that doesn't answer holds up nothing else. */
    static HttpClient* forPictures();

    /** Keeps the request until it was answered. */
    void send(HttpRequest* request);

    /** Seconds; they hold for all later transfers. */
    void setTimeoutForConnect(int seconds) { m_connectTimeout = seconds; }
    int getTimeoutForConnect() const { return m_connectTimeout; }
    void setTimeoutForRead(int seconds) { m_readTimeout = seconds; }
    int getTimeoutForRead() const { return m_readTimeout; }

private:
    HttpClient();
    ~HttpClient() override;
    struct State;
    struct Ending;
    State* m_state;
    std::atomic<int> m_connectTimeout{30};
    std::atomic<int> m_readTimeout{60};
};
