#pragma once

#include <string>

class HttpRequest;

/** A text for the web service that translates, into the interface's language. The caller sends and releases
 * it. */
HttpRequest* newTranslationRequest(const std::string& text, const std::string& tag);
