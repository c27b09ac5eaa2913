#pragma once

#include <string>

/** Texts by characters instead of bytes. */
class Utf8Utils
{
public:
    /** The bytes of the character that starts here, as its first byte tells. */
    static int fetch_utf_length(const char* text);
    static int strlen(const char* text);
    /** Up to `count` characters from `start` on. Valid until the next call. */
    static const char* utf8sub(const char* text, int start, int count);
    /** " 4A 6F" */
    static std::string byteToHexStr(const unsigned char* bytes, int count);
    static std::string byteToHexStr(const char* text);
};
