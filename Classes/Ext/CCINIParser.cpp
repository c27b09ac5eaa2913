/*
 * Reads a language file into a map of texts by id and gives them out with their arguments filled
 * in. parseWithFile tries one file and then the other on the same object. getObjectByKey works on
 * a copy, so the stored texts keep their placeholders.
 */
#include "Ext/CCINIParser.h"

#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/base/Missing.h"
#include "engine/files/CCFileUtils.h"

CCINIParser* CCINIParser::parseWithFile(const std::string& path, const std::string& fallback)
{
    auto* made = new CCINIParser();
    if (made->initWithFile(path) || (fallback != path && made->initWithFile(fallback)))
        return made;
    made->release();
    return nullptr;
}

bool CCINIParser::initWithFile(const std::string& path)
{
    const std::string content = CCFileUtils::shared()->readFile(path);
    std::string_view rest = content;
    while (!rest.empty())
    {
        // The length 3 makes the zero character one of the line ends; without it the view would
        // stop short of it. A "\r\n" leaves an empty line in between, which has no "=" and is
        // skipped.
        const size_t end = rest.find_first_of(std::string_view("\r\n\0", 3));
        const std::string_view line = rest.substr(0, end);
        rest.remove_prefix(end == std::string_view::npos ? rest.size() : end + 1);
        // Only the first "=" divides: "a=b=c" gives the key "a" and the text "b=c". A later line
        // with the same key replaces the earlier one.
        const size_t equals = line.find('=');
        if (equals != std::string_view::npos)
            m_texts.insert_or_assign(std::string(line.substr(0, equals)), line.substr(equals + 1));
    }
    if (m_texts.empty())
        LOG_WARN("no texts in %s", path.c_str());
    return !m_texts.empty();
}

std::vector<std::string> CCINIParser::collect(const char* count, const char* const* list)
{
    std::vector<std::string> arguments;
    for (int left = wholeOf(count); left > 0 && *list; --left)
        arguments.emplace_back(*list++);
    return arguments;
}

std::string CCINIParser::getObjectByKey(const std::string& key,
                                        const std::vector<std::string>& arguments) const
{
    const auto found = m_texts.find(key);
    if (found == m_texts.end())
    {
        if (Missing::add("text", key))
            LOG_WARN("INI is null %s", key.c_str());
        return {};
    }
    std::string text = found->second;
    // An argument may itself hold the placeholder of a later one.
    for (size_t i = 0; i < arguments.size(); ++i)
        text = StringReplace(std::move(text), "{" + std::to_string(i) + "}", arguments[i]);
    // Done after the arguments, so a "\n" written out in one of them becomes a line break too.
    return StringReplace(std::move(text), "\\n", "\n");
}

std::string CCINIParser::StringReplace(std::string text, std::string_view from, std::string_view to)
{
    // The search goes on behind the inserted text, so a `to` that contains `from` isn't replaced
    // again without end. An empty `from` would match everywhere.
    if (!from.empty())
        for (size_t at = 0; (at = text.find(from, at)) != std::string::npos; at += to.size())
            text.replace(at, from.size(), to);
    return text;
}
