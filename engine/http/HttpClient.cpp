/*
 * Runs HTTP transfers with libcurl on one worker thread for each client. A request sent is queued
 * under a lock and wakes the worker, which takes the oldest, performs the transfer into a new
 * response and posts that to the GL thread, where the handler is called. The lock guards the queue
 * and is open during a transfer, so sending doesn't wait for the network. Destroying a client sets
 * a flag that ends the worker's wait and also aborts a running transfer; then it joins the thread.
 */
#include "engine/http/HttpClient.h"

#include "engine/base/GLThread.h"
#include "engine/base/Log.h"
#include "engine/base/Underway.h"
#include "engine/http/HttpRequest.h"
#include "engine/http/HttpResponse.h"

#include <condition_variable>
#include <curl/curl.h>
#include <deque>
#include <thread>

struct HttpClient::State
{
    struct Order
    {
        Ref<HttpRequest> request;
        Underway::Work work;
    };

    std::mutex lock;
    std::condition_variable wake;
    std::deque<Order> orders;
    std::thread worker;
    // Atomic because curl's progress callback reads it during a transfer, when the worker doesn't
    // hold the lock.
    std::atomic<bool> quit{false};

    void run(HttpClient* client);
    void transfer(CURL* curl, const HttpClient& client, const HttpRequest& request, HttpResponse& response);
};

namespace
{
// Takes body and header bytes alike. Curl aborts the transfer when the count returned differs from
// the one it gave.
size_t append(const char* bytes, size_t size, size_t count, void* text)
{
    static_cast<std::string*>(text)->append(bytes, size * count);
    return size * count;
}

// Any result but 0 makes curl abort, so quitting doesn't have to wait for a timeout.
int stopWhenQuitting(void* quit, curl_off_t, curl_off_t, curl_off_t, curl_off_t)
{
    return *static_cast<std::atomic<bool>*>(quit);
}

/** On the GL thread, as are all handlers. */
void answer(HttpClient* client, HttpResponse* response)
{
    HttpRequest* request = response->getHttpRequest();
    request->getHandler()(request->getTarget(), client, response);
}
} // namespace

HttpClient::HttpClient() : m_state(new State)
{
    curl_global_init(CURL_GLOBAL_ALL);
    m_state->worker = std::thread([this] { m_state->run(this); });
}

HttpClient::~HttpClient()
{
    {
        // Set under the lock, or it could fall between the worker's test and its sleep; the
        // notification would be lost and the join would hang.
        std::lock_guard lock(m_state->lock);
        m_state->quit = true;
    }
    m_state->wake.notify_one();
    m_state->worker.join();
    // Their targets belong to the GL thread, and so does their end.
    for (State::Order& order : m_state->orders)
        GLThread::post([request = std::move(order.request)] {});
    delete m_state;
}

/** Lets the worker end before the libraries that it uses are torn down. */
struct HttpClient::Ending
{
    HttpClient* client = new HttpClient;
    ~Ending() { client->release(); }
};

HttpClient* HttpClient::shared()
{
    static Ending instance;
    return instance.client;
}

HttpClient* HttpClient::forPictures()
{
    // A static of its own, hence a second client with its own queue, thread and connections.
    static Ending instance;
    return instance.client;
}

void HttpClient::send(HttpRequest* request)
{
    if (!request)
        return;
    {
        std::lock_guard lock(m_state->lock);
        m_state->orders.push_back({request, Underway::begin()});
    }
    m_state->wake.notify_one();
}

void HttpClient::State::run(HttpClient* client)
{
    // One handle for all transfers keeps connections open between them.
    CURL* curl = curl_easy_init();
    std::unique_lock waiting(lock);
    while (true)
    {
        wake.wait(waiting, [this] { return quit || !orders.empty(); });
        // Quitting goes before orders that still wait: these stay in the queue for the destructor
        // to hand over.
        if (quit)
            break;
        State::Order order = std::move(orders.front());
        orders.pop_front();
        waiting.unlock();

        auto response = makeRef<HttpResponse>(order.request);
        // The response holds the request now. A reference left here could become the last one and
        // end the target on this thread.
        order.request = nullptr;
        transfer(curl, *client, *response->getHttpRequest(), *response);
        // It leaves this thread whole: the target ends on the GL thread.
        GLThread::post([client, response = std::move(response)] { answer(client, response); });
        // Given up only after the answer was posted, so the work still counts until the GL thread
        // has it.
        order.work = nullptr;

        waiting.lock();
    }
    waiting.unlock();
    curl_easy_cleanup(curl);
}

void HttpClient::State::transfer(CURL* curl, const HttpClient& client, const HttpRequest& request,
                                 HttpResponse& response)
{
    char error[CURL_ERROR_SIZE] = "";
    // Drops the options of the transfer before, such as a "DELETE", but keeps the open
    // connections.
    curl_easy_reset(curl);
    curl_easy_setopt(curl, CURLOPT_ERRORBUFFER, error);
    // Curl must not use signals for its timeouts in a program with several threads.
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(curl, CURLOPT_CONNECTTIMEOUT, static_cast<long>(client.m_connectTimeout));
    // Covers the whole transfer, connecting included. A request with 0 gets the client's 60 by
    // default, one with 5 gets 5.
    curl_easy_setopt(
        curl, CURLOPT_TIMEOUT,
        static_cast<long>(request.getTimeout() > 0 ? request.getTimeout() : client.m_readTimeout.load()));
    // A redirection must not lead to the device's files either.
    curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(curl, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(curl, CURLOPT_MAXREDIRS, 10L);
    curl_easy_setopt(curl, CURLOPT_ACCEPT_ENCODING, "");
    curl_easy_setopt(curl, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(curl, CURLOPT_XFERINFOFUNCTION, stopWhenQuitting);
    curl_easy_setopt(curl, CURLOPT_XFERINFODATA, &quit);
    curl_easy_setopt(curl, CURLOPT_URL, request.getUrl().c_str());
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, append);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, &response.getResponseData());
    curl_easy_setopt(curl, CURLOPT_HEADERFUNCTION, append);
    // After redirections this holds the header lines of each answer on the way, one after the
    // other.
    curl_easy_setopt(curl, CURLOPT_HEADERDATA, &response.getResponseHeader());

    curl_slist* headers = nullptr;
    for (const std::string& line : request.getHeaders())
        headers = curl_slist_append(headers, line.c_str());
    curl_easy_setopt(curl, CURLOPT_HTTPHEADER, headers);

    int type = request.getRequestType();
    if (type == HttpRequest::post || type == HttpRequest::put)
    {
        // Without the size curl would measure the body as a C string and cut it at the first zero
        // byte.
        curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE_LARGE,
                         static_cast<curl_off_t>(request.getRequestData().size()));
        // Makes the transfer a POST; a PUT only changes the word. Curl doesn't copy these bytes,
        // so the request must keep them unchanged until the transfer ends.
        curl_easy_setopt(curl, CURLOPT_POSTFIELDS, request.getRequestData().data());
        if (type == HttpRequest::put)
            curl_easy_setopt(curl, CURLOPT_CUSTOMREQUEST, "PUT");
    }
    else if (type == HttpRequest::remove)
        curl_easy_setopt(curl, CURLOPT_CUSTOMREQUEST, "DELETE");
    curl_easy_setopt(curl, CURLOPT_FOLLOWLOCATION, request.isRedirected() ? 1L : 0L);

    CURLcode result = curl_easy_perform(curl);
    long status = 0;
    curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
    // Not before the transfer is over, as curl reads the list during it.
    curl_slist_free_all(headers);

    response.setResponseCode(status > 0 ? static_cast<int>(status) : -1);
    response.setTimedOut(result == CURLE_OPERATION_TIMEDOUT);
    // A 404 is a completed transfer for curl: code 404, no success, no error text. A timeout in
    // the middle of a body can leave code 200, but no success either.
    response.setSucceed(result == CURLE_OK && status == 200);
    if (result != CURLE_OK)
    {
        response.setErrorText(*error ? error : curl_easy_strerror(result));
        LOG_WARN("the request \"%s\" failed: %s", request.getTag().c_str(), response.getErrorText().c_str());
    }
}
