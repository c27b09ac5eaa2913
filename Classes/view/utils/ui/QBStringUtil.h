#pragma once

#include <string>
#include <vector>

/** Texts. */
class QBStringUtil
{
public:
    /** Takes blanks, tabs and carriage returns off the ends; a line feed stays. */
    static void trim(std::string& text, bool left, bool right);
    /** A piece ends at any of the delimiters. The last of at most `max` pieces keeps the rest; 0 is no limit.
     */
    static std::vector<std::string> split(const std::string& text, const std::string& delimiters,
                                          size_t max = 0);
    static std::vector<std::string> split2(const std::string& text, const std::string& delimiters)
    {
        return split(text, delimiters);
    }
    /** As printf, at most 10239 characters. */
    static std::string format(const char* format, ...) __attribute__((format(printf, 1, 2)));
    /** Two nulls are equal. */
    static bool equal(const char* one, const char* other);
    static int indexOf(const std::string& text, const std::string& part); // -1 when absent
    /** Every occurrence; what has been put in is not searched again. */
    static std::string replace(const std::string& text, const std::string& from, const std::string& to);
    /** Every occurrence of a part of that length; neither part may be empty. */
    static std::string replace(const std::string& text, const char* from, int fromLength, const char* to,
                               int toLength);
    /** A text has one key in all runs; an empty one has 0. */
    static int calcHashKey(const std::string& text);
    static void toLower(std::string& text);
};
