#pragma once

#include "engine/base/Handler.h"
#include "engine/base/Ref.h"

#include <string>
#include <vector>

class HttpClient;
class HttpResponse;

using HttpHandler = Handler<HttpClient*, HttpResponse*>;

/** What is asked of a web server. Not to be changed once it was sent. */
class HttpRequest : public RefObject
{
public:
    enum Type
    {
        get = 0,
        post = 1,
        put = 2,
        remove = 3
    };

    HttpRequest() = default;
    HttpRequest(const HttpRequest&) = delete;
    HttpRequest& operator=(const HttpRequest&) = delete;

    virtual void setUrl(const std::string& url) { m_url = url; }
    virtual const std::string& getUrl() const { return m_url; }
    virtual void setRequestType(int type) { m_type = type; }
    virtual int getRequestType() const { return m_type; }
    virtual void setTag(const std::string& tag) { m_tag = tag; }
    virtual const std::string& getTag() const { return m_tag; }

    /** The body. */
    virtual void setRequestData(const std::string& data) { m_data = data; }
    virtual const std::string& getRequestData() const { return m_data; }
    /** A text as a value in an address: "%20" for a space. */
    static std::string escape(const std::string& text);
    /** A line such as "Expect:". */
    virtual void addHeader(const std::string& line) { m_headers.push_back(line); }
    virtual const std::vector<std::string>& getHeaders() const { return m_headers; }

    /** Seconds for the whole transfer; 0 leaves it to the client. */
    void setTimeout(int seconds) { m_timeout = seconds; }
    int getTimeout() const { return m_timeout; }
    /** A redirection is followed by all but those with a body, unless they say so. */
    void setRedirected(bool redirected) { m_redirected = redirected; }
    bool isRedirected() const { return m_redirected || m_type == get || m_type == remove; }

    /** Called on the GL thread with the client and the response. The target lives as long as the request. */
    virtual void setResponseCallback(RefObject* target, HttpHandler handler);
    virtual RefObject* getTarget() const { return m_target; }
    virtual HttpHandler getHandler() const { return m_handler; }

protected:
    void setTarget(RefObject* target) { m_target = target; }

private:
    std::string m_url;
    std::string m_tag;
    std::string m_data;
    std::vector<std::string> m_headers;
    Ref<RefObject> m_target;
    HttpHandler m_handler;
    int m_type = get;
    int m_timeout = 0;
    bool m_redirected = false;
};
