#include "engine/http/HttpRequest.h"

HttpRequest::~HttpRequest()
{
    if (m_target)
        m_target->release();
}

void HttpRequest::setResponseCallback(RefObject* target, HttpHandler handler)
{
    setTarget(target);
    m_handler = handler;
}

void HttpRequest::setTarget(RefObject* target)
{
    if (target)
        target->retain();
    if (m_target)
        m_target->release();
    m_target = target;
}
