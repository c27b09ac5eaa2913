#pragma once

#include "engine/base/Ref.h"

#include <string>

class HttpRequest;

/** What came back, if anything. Keeps the request. */
class HttpResponse : public RefObject
{
public:
    explicit HttpResponse(HttpRequest* request);
    HttpResponse(const HttpResponse&) = delete;
    HttpResponse& operator=(const HttpResponse&) = delete;
    ~HttpResponse() override;

    virtual HttpRequest* getHttpRequest() const { return m_request; }

    /** The server answered with status 200. */
    virtual bool isSucceed() const { return m_succeed; }
    virtual void setSucceed(bool succeed) { m_succeed = succeed; }
    /** The HTTP status, -1 when there was none. */
    virtual int getResponseCode() const { return m_code; }
    virtual void setResponseCode(int code) { m_code = code; }
    bool isTimedOut() const { return m_timedOut; }
    void setTimedOut(bool timedOut) { m_timedOut = timedOut; }
    /** "" when the transfer itself succeeded. */
    virtual const std::string& getErrorText() const { return m_error; }
    virtual void setErrorText(const std::string& text) { m_error = text; }

    /** The bytes of the body and of the header lines. */
    virtual std::string& getResponseData() { return m_data; }
    virtual const std::string& getResponseData() const { return m_data; }
    virtual std::string& getResponseHeader() { return m_header; }
    virtual const std::string& getResponseHeader() const { return m_header; }

private:
    Ref<HttpRequest> m_request;
    std::string m_data;
    std::string m_header;
    std::string m_error;
    int m_code = -1;
    bool m_succeed = false;
    bool m_timedOut = false;
};
