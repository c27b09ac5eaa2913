/*
 * Constructs and destroys responses here, where HttpRequest is a complete type.
 */
#include "engine/http/HttpResponse.h"

#include "engine/http/HttpRequest.h"

HttpResponse::HttpResponse(HttpRequest* request) : m_request(request) {}

HttpResponse::~HttpResponse() = default;
