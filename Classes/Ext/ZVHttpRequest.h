#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/http/HttpRequest.h"

class ZVHttpClient;
class ZVHttpResponse;

using ZVHttpHandler = Handler<ZVHttpClient*, ZVHttpResponse*>;

/** A request of the `ZVHttpClient`: it may carry a file and an object of the caller's. */
class ZVHttpRequest : public HttpRequest
{
public:
    /** The target lives as long as the request. */
    void setResponseCallback(RefObject* target, ZVHttpHandler handler);
    ZVHttpHandler getZVSelector() const { return m_handler; }

    /** A file that a POST sends along, as the part "file"; the body is then the part "data". */
    void setUploadFile(const std::string& path) { m_uploadFile = path; }
    const std::string& getUploadFile() const { return m_uploadFile; }
    bool isUploadFile() const { return !m_uploadFile.empty(); }

    void setUserData(RefObject* object) { m_userData = object; }
    RefObject* getUserData() const { return m_userData; }

private:
    using HttpRequest::setResponseCallback; // answers come from this client alone

    ZVHttpHandler m_handler;
    std::string m_uploadFile;
    CCSafeObject<RefObject> m_userData;
};
