#include "engine/http/HttpResponse.h"

#include "engine/http/HttpRequest.h"

HttpResponse::HttpResponse(HttpRequest* request) : m_request(request)
{
    if (m_request)
        m_request->retain();
}

HttpResponse::~HttpResponse()
{
    if (m_request)
        m_request->release();
}
