#pragma once

#include "engine/base/RefObject.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

/**
 * The texts of one language by text id: lines of a key, "=" and the text, in which "\n" stands for a line
 * break and "{0}", "{1}" ... for arguments. An id that is asked for and not there is logged once, as "INI is
 * null ID".
 */
class CCINIParser : public RefObject
{
public:
    /** The first of the two files that holds any text; null when neither does. The caller's to release. */
    static CCINIParser* parseWithFile(const std::string& path, const std::string& fallback);
    /** False when the file can't be read or holds no text. */
    bool initWithFile(const std::string& path);
    bool isEmpty() const { return m_texts.empty(); }
    bool has(const std::string& key) const { return m_texts.contains(key); }

    /** "" when absent. */
    std::string getObjectByKey(const std::string& key, const std::vector<std::string>& arguments = {}) const;
    /** With `count` arguments, given as a text; a null one ends the filling. */
    template <class... Texts>
    std::string getObjectByKey(const std::string& key, const char* count, Texts... texts) const
    {
        const char* const list[] = {texts..., nullptr};
        return getObjectByKey(key, collect(count, list));
    }

    static std::string StringReplace(std::string text, std::string_view from, std::string_view to);

private:
    static std::vector<std::string> collect(const char* count, const char* const* list);

    std::map<std::string, std::string, std::less<>> m_texts;
};
