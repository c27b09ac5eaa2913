/*
 * An answer that gives its request back in the client's own type.
 */
#pragma once

#include "Ext/ZVHttpRequest.h"
#include "engine/http/HttpResponse.h"

class ZVHttpResponse : public HttpResponse
{
public:
    explicit ZVHttpResponse(ZVHttpRequest* request) : HttpResponse(request) {}

    /* The cast holds because the constructor takes nothing but a ZVHttpRequest. */
    ZVHttpRequest* getRequest() const { return static_cast<ZVHttpRequest*>(getHttpRequest()); }
};
