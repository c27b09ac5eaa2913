#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/files/CCFileUtils.h"

#include <memory>

namespace
{
struct Release
{
    void operator()(RefObject* object) const { object->release(); }
};
using Held = std::unique_ptr<RefObject, Release>;

/** Reads XML property lists. Everything is looked up within the text, never beyond its end. */
class PropertyListReader
{
public:
    explicit PropertyListReader(std::string_view text) : m_text(text) {}

    /** The outermost value with one reference of the caller's; null when the list is damaged. */
    Held read()
    {
        Tag tag;
        bool wrapped = false;
        if (!nextTag(tag))
            return nullptr;
        if (tag.name == "plist")
        {
            wrapped = true;
            if (tag.closed || !nextTag(tag))
                return nullptr;
        }
        Held value = readValue(tag, 0);
        if (value && wrapped && !(nextTag(tag) && tag.ends && tag.name == "plist"))
            return nullptr;
        return value;
    }

    int line() const
    {
        int lines = 1;
        for (const char c : m_text.substr(0, m_at))
            lines += c == '\n';
        return lines;
    }

private:
    static constexpr int deepest = 100;

    struct Tag
    {
        std::string_view name;
        bool ends = false;   // </name>
        bool closed = false; // <name/>
    };

    bool skipPast(std::string_view mark)
    {
        const size_t found = m_text.find(mark, m_at);
        m_at = found == m_text.npos ? m_text.size() : found + mark.size();
        return found != m_text.npos;
    }

    bool nextIs(std::string_view start) const { return m_text.substr(m_at).starts_with(start); }

    /** The next tag, past comments, declarations and blanks. */
    bool nextTag(Tag& tag)
    {
        for (;;)
        {
            m_at = m_text.find('<', m_at);
            if (m_at == m_text.npos)
            {
                m_at = m_text.size();
                return false;
            }
            if (nextIs("<!--") ? skipPast("-->")
                : nextIs("<?") ? skipPast("?>")
                               : nextIs("<!") && skipPast(">"))
                continue;
            if (m_at == m_text.size())
                return false;
            break;
        }
        const size_t start = m_at + 1;
        if (!skipPast(">"))
            return false;
        std::string_view inside = m_text.substr(start, m_at - 1 - start);
        tag.ends = inside.starts_with('/');
        tag.closed = !tag.ends && inside.ends_with('/');
        inside.remove_prefix(tag.ends);
        tag.name = inside.substr(0, inside.find_first_of(" \t\r\n/"));
        return true;
    }

    /** The characters up to the end of the element that just began. */
    bool readCharacters(const Tag& tag, std::string& text)
    {
        if (tag.closed)
            return true;
        for (;;)
        {
            const size_t end = m_text.find('<', m_at);
            if (end == m_text.npos)
                return false;
            appendUnescaped(text, m_text.substr(m_at, end - m_at));
            m_at = end;
            if (nextIs("<![CDATA["))
            {
                const size_t start = m_at + 9;
                if (!skipPast("]]>"))
                    return false;
                text += m_text.substr(start, m_at - 3 - start);
                continue;
            }
            if (nextIs("<!--"))
            {
                if (!skipPast("-->"))
                    return false;
                continue;
            }
            Tag last;
            return nextTag(last) && last.ends && last.name == tag.name;
        }
    }

    static void appendUnescaped(std::string& text, std::string_view raw)
    {
        for (;;)
        {
            const size_t mark = raw.find('&');
            text += raw.substr(0, mark);
            if (mark == raw.npos)
                return;
            raw.remove_prefix(mark);
            const size_t end = raw.substr(0, 12).find(';');
            if (end == raw.npos || !appendCharacter(text, raw.substr(1, end - 1)))
            {
                text += '&';
                raw.remove_prefix(1);
                continue;
            }
            raw.remove_prefix(end + 1);
        }
    }

    /** What stands between '&' and ';'. */
    static bool appendCharacter(std::string& text, std::string_view name)
    {
        static constexpr std::pair<std::string_view, char> known[] = {
            {"lt", '<'}, {"gt", '>'}, {"amp", '&'}, {"quot", '"'}, {"apos", '\''}};
        for (const auto& [known, character] : known)
        {
            if (name == known)
            {
                text += character;
                return true;
            }
        }
        if (!name.starts_with('#'))
            return false;
        const bool hexadecimal = name.starts_with("#x");
        const std::string digits(name.substr(hexadecimal ? 2 : 1));
        char* end = nullptr;
        const unsigned long code = strtoul(digits.c_str(), &end, hexadecimal ? 16 : 10);
        if (digits.empty() || *end || code == 0 || code > 0x10FFFF || (code >= 0xD800 && code < 0xE000))
            return false;
        if (code < 0x80)
            text += static_cast<char>(code);
        else if (code < 0x800)
            text += {static_cast<char>(0xC0 | code >> 6), static_cast<char>(0x80 | (code & 0x3F))};
        else if (code < 0x10000)
            text += {static_cast<char>(0xE0 | code >> 12), static_cast<char>(0x80 | (code >> 6 & 0x3F)),
                     static_cast<char>(0x80 | (code & 0x3F))};
        else
            text += {static_cast<char>(0xF0 | code >> 18), static_cast<char>(0x80 | (code >> 12 & 0x3F)),
                     static_cast<char>(0x80 | (code >> 6 & 0x3F)), static_cast<char>(0x80 | (code & 0x3F))};
        return true;
    }

    Held readValue(const Tag& tag, int depth)
    {
        if (tag.ends || depth > deepest)
            return nullptr;
        if (tag.name == "dict")
            return readDict(tag, depth);
        if (tag.name == "array")
            return readArray(tag, depth);
        const bool yes = tag.name == "true";
        if (yes || tag.name == "false")
        {
            std::string nothing;
            return readCharacters(tag, nothing) ? Held(new BoxedFlag(yes)) : nullptr;
        }
        // Numbers stay texts, as in what the server sends: every getter reads them.
        for (const char* name : {"string", "integer", "real", "date", "data"})
        {
            std::string text;
            if (tag.name == name)
                return readCharacters(tag, text) ? Held(new BoxedText(std::move(text))) : nullptr;
        }
        return nullptr;
    }

    Held readDict(const Tag& tag, int depth)
    {
        auto* dict = new ValueDict();
        Held held(dict);
        for (Tag next; !tag.closed;)
        {
            if (!nextTag(next))
                return nullptr;
            if (next.ends)
                return next.name == "dict" ? std::move(held) : nullptr;
            std::string key;
            if (next.name != "key" || !readCharacters(next, key) || !nextTag(next))
                return nullptr;
            const Held value = readValue(next, depth + 1);
            if (!value)
                return nullptr;
            dict->set(key, value.get());
        }
        return held;
    }

    Held readArray(const Tag& tag, int depth)
    {
        auto* array = new ValueArray();
        Held held(array);
        for (Tag next; !tag.closed;)
        {
            if (!nextTag(next))
                return nullptr;
            if (next.ends)
                return next.name == "array" ? std::move(held) : nullptr;
            const Held value = readValue(next, depth + 1);
            if (!value)
                return nullptr;
            array->add(value.get());
        }
        return held;
    }

    std::string_view m_text;
    size_t m_at = 0;
};

template <class T>
T* readList(std::string_view text, const char* name)
{
    PropertyListReader reader(text);
    Held value = reader.read();
    auto* wanted = dynamic_cast<T*>(value.get());
    if (!wanted)
    {
        LOG_WARN("%s is no such property list (line %d)", name, reader.line());
        return nullptr;
    }
    value.release()->autorelease();
    return wanted;
}

template <class T>
T* readFile(const std::string& path)
{
    std::string text;
    return CCFileUtils::shared()->readFile(path, text) ? readList<T>(text, path.c_str()) : nullptr;
}
} // namespace

ValueDict* ValueDict::createWithFile(const std::string& path)
{
    return readFile<ValueDict>(path);
}

ValueDict* ValueDict::createWithText(std::string_view propertyList)
{
    return readList<ValueDict>(propertyList, "the text");
}

ValueArray* ValueArray::createWithFile(const std::string& path)
{
    return readFile<ValueArray>(path);
}
