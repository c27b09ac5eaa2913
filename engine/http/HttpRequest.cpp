/*
 * Ties a request's handler to its target and escapes text for use in an address.
 */
#include "engine/http/HttpRequest.h"

#include <cctype>
#include <cstdio>

void HttpRequest::setResponseCallback(RefObject* target, HttpHandler handler)
{
    setTarget(target);
    m_handler = handler;
}

std::string HttpRequest::escape(const std::string& text)
{
    constexpr std::string_view plain = "-._~";
    std::string escaped;
    // Each byte is judged by itself, unsigned so that isalnum gets no negative value: "é" in UTF-8
    // becomes "%C3%A9".
    for (const unsigned char byte : text)
    {
        if ((byte < 0x80 && std::isalnum(byte)) ||
            plain.find(static_cast<char>(byte)) != std::string_view::npos)
        {
            escaped += static_cast<char>(byte);
            continue;
        }
        // Room for "%", two digits and the closing zero.
        char code[4];
        snprintf(code, sizeof code, "%%%02X", byte);
        escaped += code;
    }
    return escaped;
}
