/*
 * Carries requests out one by one on a worker thread with libcurl and hands the answers back from
 * a scheduled method. send() puts a request into one queue; run() takes it out, has transfer()
 * perform it and puts the response into a second queue, from which dispatchResponseCallbacks()
 * takes one at a time. Each queue has its own mutex, which is not held during a transfer.
 * getInstance() sets curl up before the first handle is made, and destroying the instance stops
 * and joins the worker.
 */
#include "Ext/ZVHttpClient.h"

#include "engine/base/GLThread.h"
#include "engine/base/Log.h"
#include "engine/base/Underway.h"
#include "engine/director/Scheduler.h"

#include <condition_variable>
#include <curl/curl.h>
#include <deque>
#include <thread>

namespace
{
ZVHttpClient* s_instance = nullptr;

// Curl calls this as often as data comes in, for the body and for the header lines. Returning
// another number than it was given would make curl abort the transfer.
size_t append(const char* bytes, size_t size, size_t count, void* text)
{
    static_cast<std::string*>(text)->append(bytes, size * count);
    return size * count;
}

// Any value but 0 makes curl abort, so quitting need not wait for a slow transfer to end. Curl
// asks here because configure() sets CURLOPT_NOPROGRESS to 0.
int stopWhenQuitting(void* quit, curl_off_t, curl_off_t, curl_off_t, curl_off_t)
{
    return *static_cast<std::atomic<bool>*>(quit);
}

// Curl counts these times from the start of the transfer, so they include one another: a connect
// time of 0.3 with a nslookup time of 0.1 means that connecting itself took 0.2.
void logTime(CURL* curl, const char* what, CURLINFO info)
{
    double seconds = 0;
    curl_easy_getinfo(curl, info, &seconds);
    LOG_INFO("ZVHttpClient::curl %s time: %.3f", what, seconds);
}

/** One transfer: its handle, header lines and form. */
class CURLRaiiZV
{
public:
    /** With a null handle it makes its own. */
    explicit CURLRaiiZV(CURL* shared) : m_curl(shared ? shared : curl_easy_init()), m_own(!shared) {}
    ~CURLRaiiZV()
    {
        // The reset comes first because the handle still points to the header lines and the form
        // that are freed next. Both may be null, which curl accepts.
        curl_easy_reset(m_curl); // it keeps its connections, and forgets what ends here
        curl_slist_free_all(m_headers);
        curl_mime_free(m_form);
        if (m_own)
            curl_easy_cleanup(m_curl);
    }
    // A copy would free the same lists, and perhaps the handle, a second time.
    CURLRaiiZV(const CURLRaiiZV&) = delete;
    CURLRaiiZV& operator=(const CURLRaiiZV&) = delete;

    /** The client's own settings. */
    bool configure(char* error, std::atomic<bool>& quit)
    {
        // The buffer must outlive the transfer, so it belongs to the worker. CURLOPT_TIMEOUT
        // limits the whole transfer with its connecting, not just the reading. Curl expects a long
        // for both times, hence the casts.
        if (!set(CURLOPT_ERRORBUFFER, error) ||
            !set(CURLOPT_TIMEOUT, static_cast<long>(ZVHttpClient::getTimeoutForRead())) ||
            !set(CURLOPT_CONNECTTIMEOUT, static_cast<long>(ZVHttpClient::getTimeoutForConnect())))
        {
            LOG_ERROR("configure curl fail");
            return false;
        }
        // A redirection must not lead to the device's files either.
        return set(CURLOPT_NOSIGNAL, 1L) && set(CURLOPT_PROTOCOLS_STR, "http,https") &&
               set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https") && set(CURLOPT_NOPROGRESS, 0L) &&
               set(CURLOPT_XFERINFOFUNCTION, stopWhenQuitting) && set(CURLOPT_XFERINFODATA, &quit);
    }

    bool prepare(const ZVHttpRequest& request, ZVHttpResponse& response)
    {
        // The append returns the list's head, which must be kept: curl uses the list during the
        // transfer without copying it.
        for (const std::string& line : request.getHeaders())
            m_headers = curl_slist_append(m_headers, line.c_str());
        return set(CURLOPT_HTTPHEADER, m_headers) && set(CURLOPT_URL, request.getUrl().c_str()) &&
               set(CURLOPT_WRITEFUNCTION, append) && set(CURLOPT_WRITEDATA, &response.getResponseData()) &&
               set(CURLOPT_HEADERFUNCTION, append) &&
               set(CURLOPT_HEADERDATA, &response.getResponseHeader()) && setMethod(request);
    }

    bool perform(const std::string& tag, ZVHttpResponse& response)
    {
        LOG_HERE("%s", tag.c_str());
        if (!keep(curl_easy_perform(m_curl)))
            return false;
        long status = 0;
        if (!keep(curl_easy_getinfo(m_curl, CURLINFO_RESPONSE_CODE, &status)))
            return false;
        // Curl reports 0 when no status came from the server, which is stored as -1.
        response.setResponseCode(status > 0 ? static_cast<int>(status) : -1);
        logTime(m_curl, "total", CURLINFO_TOTAL_TIME);
        logTime(m_curl, "nslookup", CURLINFO_NAMELOOKUP_TIME);
        logTime(m_curl, "connect", CURLINFO_CONNECT_TIME);
        logTime(m_curl, "pretransfer", CURLINFO_PRETRANSFER_TIME);
        logTime(m_curl, "start transfer", CURLINFO_STARTTRANSFER_TIME);
        // Just 200 counts as success. A 204 or 404 keeps its code and data, but the response is
        // marked as failed, and its error text may be empty as curl itself saw no error.
        return status == 200;
    }

    /** What went wrong last, "" when nothing did. */
    const char* getError() const { return m_result == CURLE_OK ? "" : curl_easy_strerror(m_result); }

private:
    // Remembers the latest result for getError(). As the calls are chained with &&, the first
    // failure ends the chain and stays the latest.
    bool keep(CURLcode result)
    {
        m_result = result;
        return result == CURLE_OK;
    }
    // curl_easy_setopt() is variadic and converts nothing, so the value must already have the type
    // that the option wants: 1L and not 1, a curl_off_t for a large size.
    template <class Value>
    bool set(CURLoption option, Value value)
    {
        return keep(curl_easy_setopt(m_curl, option, value));
    }

    bool setMethod(const ZVHttpRequest& request)
    {
        switch (request.getRequestType())
        {
        case HttpRequest::post:
            return set(CURLOPT_POST, 1L) && set(CURLOPT_ACCEPT_ENCODING, "") &&
                   (request.isUploadFile() ? setForm(request) : setBody(request));
        case HttpRequest::put:
            // The body turns the request into a POST; the custom name then replaces the verb and
            // leaves the rest. Like a POST, a PUT does not follow redirections, so a 302 ends it
            // as failed.
            return setBody(request) && set(CURLOPT_CUSTOMREQUEST, "PUT");
        case HttpRequest::remove:
            return set(CURLOPT_CUSTOMREQUEST, "DELETE") && set(CURLOPT_FOLLOWLOCATION, 1L);
        default:
            return set(CURLOPT_FOLLOWLOCATION, 1L);
        }
    }

    bool setBody(const ZVHttpRequest& request)
    {
        const std::string& body = request.getRequestData();
        // With the size given, the body may contain zero bytes. Curl does not copy the data, so
        // the request must live until the transfer is over.
        return set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(body.size())) &&
               set(CURLOPT_POSTFIELDS, body.data());
    }

    bool setForm(const ZVHttpRequest& request)
    {
        // The form is kept in m_form for the destructor, whichever step fails. Curl reads the file
        // while it sends, but copies the data part here.
        m_form = curl_mime_init(m_curl);
        curl_mimepart* file = curl_mime_addpart(m_form);
        curl_mimepart* data = curl_mime_addpart(m_form);
        const std::string& body = request.getRequestData();
        return keep(curl_mime_name(file, "file")) &&
               keep(curl_mime_filedata(file, request.getUploadFile().c_str())) &&
               keep(curl_mime_name(data, "data")) && keep(curl_mime_data(data, body.data(), body.size())) &&
               set(CURLOPT_MIMEPOST, m_form);
    }

    CURL* m_curl;
    bool m_own;
    curl_slist* m_headers = nullptr;
    curl_mime* m_form = nullptr;
    CURLcode m_result = CURLE_OK;
};
} // namespace

struct ZVHttpClient::Worker
{
    Worker() : curl(curl_easy_init()) {}
    ~Worker();
    void run();
    void transfer(const ZVHttpRequest& request, ZVHttpResponse& response);

    std::thread thread; // from the first request on
    std::atomic<bool> quit{false};
    // Atomic because it is set from outside while the worker reads it; a change counts from the
    // next transfer on.
    std::atomic<bool> persistent{true};
    CURL* curl; // keeps connections open from one request to the next
    char error[CURL_ERROR_SIZE] = "";

    std::mutex requestLock;
    std::condition_variable requestCame;
    struct Order
    {
        ZVHttpRequest* request; // retained
        Underway::Work work;
    };
    std::deque<Order> orders;
    std::mutex responseLock;
    std::deque<ZVHttpResponse*> responses; // retained
};

ZVHttpClient::Worker::~Worker()
{
    {
        // Under the lock, so that the worker can't check for quit, miss the notification and then
        // sleep for good.
        const std::lock_guard lock(requestLock);
        quit = true;
    }
    requestCame.notify_one();
    if (thread.joinable())
        thread.join();
    // After the join, since a running transfer may still use the handle.
    curl_easy_cleanup(curl);
    // Their targets end on the GL thread.
    for (const Order& order : orders)
        GLThread::post([request = order.request] { request->release(); });
    for (ZVHttpResponse* response : responses)
        GLThread::post([response] { response->release(); });
}

void ZVHttpClient::Worker::run()
{
    std::unique_lock lock(requestLock);
    while (true)
    {
        // The wait gives the lock up while it sleeps and has it again on return. It is also
        // released around the transfer, so that send() can add orders meanwhile.
        requestCame.wait(lock, [this] { return quit || !orders.empty(); });
        // Quitting goes before waiting orders; the destructor releases those.
        if (quit)
            return;
        Order order = std::move(orders.front());
        orders.pop_front();
        lock.unlock();

        LOG_INFO("get request tag: %s", order.request->getTag().c_str());
        auto* response = new ZVHttpResponse(order.request);
        order.request->release();
        transfer(*order.request, *response);
        {
            const std::lock_guard guard(responseLock);
            responses.push_back(response);
        }
        // Given up once the response is in its queue, not before, so there is no gap between the
        // two.
        order.work = nullptr;
        lock.lock();
    }
}

void ZVHttpClient::Worker::transfer(const ZVHttpRequest& request, ZVHttpResponse& response)
{
    *error = 0;
    // With a null handle a new one is made for this transfer alone, and its connections close with
    // it.
    CURLRaiiZV transfer(persistent ? curl : nullptr);
    const bool succeeded = transfer.configure(error, quit) && transfer.prepare(request, response) &&
                           transfer.perform(request.getTag(), response);
    response.setSucceed(succeeded);
    // Curl's detailed text is preferred; the general one for the result code stands in when the
    // buffer is empty.
    if (!succeeded)
        response.setErrorText(*error ? error : transfer.getError());
}

ZVHttpClient* ZVHttpClient::getInstance()
{
    // The worker ends before the libraries that it uses are torn down.
    struct Ending
    {
        ~Ending() { destroyInstance(); }
    };
    if (!s_instance)
    {
        // Must come before the constructor, whose worker makes a curl handle.
        curl_global_init(CURL_GLOBAL_ALL);
        s_instance = new ZVHttpClient;
        // Made once, even if the instance is destroyed and made again. Its destructor runs at
        // exit.
        static const Ending ending;
    }
    return s_instance;
}

void ZVHttpClient::destroyInstance()
{
    if (ZVHttpClient* client = std::exchange(s_instance, nullptr))
    {
        Scheduler::shared()->unscheduleAll(client);
        client->release();
    }
}

ZVHttpClient::ZVHttpClient() : m_worker(new Worker)
{
    Scheduler::shared()->schedule(&ZVHttpClient::dispatchResponseCallbacks, this, 0, Scheduler::forever, 0,
                                  true, Scheduler::weak);
}

// Defaulted here because the unique_ptr can delete a Worker only where that type is complete.
ZVHttpClient::~ZVHttpClient() = default;

void ZVHttpClient::lazyInitThreadSemphore()
{
    if (!m_worker->thread.joinable())
        m_worker->thread = std::thread([this] { m_worker->run(); });
}

void ZVHttpClient::send(ZVHttpRequest* request)
{
    lazyInitThreadSemphore();
    if (!request)
        return;
    // No lock guards this count, so send() has to be called on the thread that runs the callbacks.
    ++m_pending;
    request->retain();
    {
        const std::lock_guard lock(m_worker->requestLock);
        m_worker->orders.push_back({request, Underway::begin()});
    }
    m_worker->requestCame.notify_one();
    // dispatchResponseCallbacks() pauses itself when nothing is pending; this wakes it.
    Scheduler::shared()->resumeTarget(this);
}

bool ZVHttpClient::getUsePersistConnection() const
{
    return m_worker->persistent;
}

void ZVHttpClient::setUsePersistConnection(bool persist)
{
    m_worker->persistent = persist;
}

void ZVHttpClient::dispatchResponseCallbacks(float)
{
    ZVHttpResponse* response = nullptr;
    {
        // The lock covers just the taking, so the worker can add responses while the callback
        // runs.
        const std::lock_guard lock(m_worker->responseLock);
        if (!m_worker->responses.empty())
        {
            response = m_worker->responses.front();
            m_worker->responses.pop_front();
        }
    }
    if (response)
    {
        // Counted down before the callback, which thus sees the number of the others.
        --m_pending;
        const ZVHttpRequest* request = response->getRequest();
        request->getZVSelector()(request->getTarget(), this, response);
        response->release();
    }
    // Checked after the callback: if it sent a new request, the count is 1 again and the polling
    // goes on.
    if (m_pending == 0)
        Scheduler::shared()->pauseTarget(this);
}
