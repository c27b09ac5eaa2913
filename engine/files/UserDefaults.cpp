/*
 * Keeps named values as text in memory and stores them in one file with a checksum. The
 * constructor loads the file; after that the getters and setters work on the map alone, and
 * changes reach the file through flush(). Numbers and booleans are converted on their way in and
 * out, so that find() and setText() do the locking for them. One lock guards the map, and a
 * second, taken first, keeps flushes in their order.
 */
#include "engine/files/UserDefaults.h"

#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/files/CCFileUtils.h"

#include <charconv>
#include <zlib.h>

namespace
{
// The first line is this word and the checksum of all that follows, which is a line "key=value" each.
constexpr std::string_view header = "values ";

// Leaves a bare '=' or line break to mean the end of a key or a value: the key "a=b" is written as
// "a\=b". load() undoes this.
std::string escape(std::string_view text)
{
    std::string escaped;
    escaped.reserve(text.size());
    for (char c : text)
    {
        if (c == '\\' || c == '=')
            escaped += '\\';
        if (c == '\n')
            escaped += "\\n";
        else
            escaped += c;
    }
    return escaped;
}

std::string checksum(std::string_view text)
{
    // Eight digits and the terminator. The leading zeros matter, as load() compares exactly eight
    // characters.
    char digits[9];
    snprintf(digits, sizeof digits, "%08lx",
             crc32_z(0, reinterpret_cast<const unsigned char*>(text.data()), text.size()));
    return digits;
}

// Without a precision, to_chars writes the shortest text that reads back as the same number,
// whatever the locale.
template <class T>
std::string toText(T number)
{
    char digits[64];
    return {digits, std::to_chars(digits, digits + sizeof digits, number).ptr};
}
} // namespace

UserDefaults::UserDefaults(std::string file) : m_file(std::move(file))
{
    load();
}

UserDefaults* UserDefaults::shared()
{
    // The path is asked for once, so a writable path set after the first call doesn't move the
    // file.
    static auto* values = new UserDefaults(CCFileUtils::shared()->getWritablePath() + "UserDefaults.txt");
    return values;
}

void UserDefaults::load()
{
    CCFileUtils* files = CCFileUtils::shared();
    std::string content;
    if (!files->isFileExist(m_file) || !files->readFile(m_file, content))
        return;

    // The word has 7 characters, the checksum 8 and the line break 1, so the values start at 16.
    // The size is compared first, because substr throws when it starts beyond the end.
    const size_t start = header.size() + 9;
    std::string_view text = content;
    if (text.size() < start || !text.starts_with(header) ||
        text.substr(header.size(), 8) != checksum(text.substr(start)))
    {
        // Moved aside so that the next flush, which writes m_file anew, doesn't replace the
        // damaged content.
        std::string aside = m_file + ".damaged";
        rename(m_file.c_str(), aside.c_str());
        LOG_ERROR("the stored values are damaged; kept as \"%s\"", aside.c_str());
        return;
    }

    std::string key;
    std::string part;
    // Collects characters in `part` until a bare '=' makes them the key or a bare line break makes
    // them the value. "a\=b=1" and a line break store "1" under "a=b".
    for (size_t i = start; i < text.size(); ++i)
    {
        char c = text[i];
        // A backslash as the very last character has nothing to escape and is kept as it is.
        if (c == '\\' && i + 1 < text.size())
        {
            c = text[++i];
            part += c == 'n' ? '\n' : c;
        }
        else if (c == '=')
        {
            key = std::move(part);
            // A moved-from string has no promised content, so it is cleared before it is filled
            // again.
            part.clear();
        }
        else if (c == '\n')
        {
            // m_changed stays untouched, so a flush right after loading writes nothing.
            m_values[key] = std::move(part);
            part.clear();
        }
        else
        {
            part += c;
        }
    }
}

bool UserDefaults::find(const std::string& key, std::string& value) const
{
    std::lock_guard lock(m_lock);
    auto found = m_values.find(key);
    if (found == m_values.end())
        return false;
    // Copied under the lock, so the caller can use it while others change the map.
    value = found->second;
    return true;
}

std::string UserDefaults::getText(const std::string& key, const std::string& fallback) const
{
    std::string value;
    return find(key, value) ? value : fallback;
}

int UserDefaults::getInt(const std::string& key, int fallback) const
{
    std::string value;
    if (!find(key, value))
        return fallback;
    // Text without a leading number gives 0, not the fallback, and "12.7" gives 12. The clamp
    // turns "3000000000" into 2147483647 rather than a negative number.
    long long number = strtoll(value.c_str(), nullptr, 10);
    return static_cast<int>(std::clamp<long long>(number, INT_MIN, INT_MAX));
}

bool UserDefaults::getBool(const std::string& key, bool fallback) const
{
    std::string value;
    return find(key, value) ? value == "true" || realOf(value) != 0 : fallback;
}

float UserDefaults::getFloat(const std::string& key, float fallback) const
{
    return static_cast<float>(getDouble(key, fallback));
}

double UserDefaults::getDouble(const std::string& key, double fallback) const
{
    std::string value;
    return find(key, value) ? realOf(value) : fallback;
}

void UserDefaults::setText(const std::string& key, const std::string& value)
{
    std::lock_guard lock(m_lock);
    auto [entry, added] = m_values.try_emplace(key, value);
    // A new entry already equals the value, so `added` is what marks it as a change. Setting the
    // same value again causes no write.
    if (added || entry->second != value)
    {
        entry->second = value;
        m_changed = true;
    }
}

void UserDefaults::setInt(const std::string& key, int value)
{
    setText(key, toText(value));
}

void UserDefaults::setBool(const std::string& key, bool value)
{
    setText(key, value ? "true" : "false");
}

void UserDefaults::setFloat(const std::string& key, float value)
{
    // Converted as a float, not widened first: 0.1f is stored as "0.1" instead of
    // "0.10000000149011612".
    setText(key, toText(value));
}

void UserDefaults::setDouble(const std::string& key, double value)
{
    setText(key, toText(value));
}

void UserDefaults::remove(const std::string& key)
{
    std::lock_guard lock(m_lock);
    // Adds to the flag, so that removing an unknown key doesn't hide an earlier change.
    m_changed |= m_values.erase(key) > 0;
}

void UserDefaults::clear()
{
    std::lock_guard lock(m_lock);
    // Has to be asked before the map is emptied.
    m_changed |= !m_values.empty();
    m_values.clear();
}

void UserDefaults::flush()
{
    // Held while writing, so that an older state never overtakes a newer one. Readers go on.
    std::lock_guard writing(m_flushLock);
    std::string lines;
    {
        std::lock_guard lock(m_lock);
        if (!m_changed)
            return;
        for (const auto& [key, value] : m_values)
            lines += escape(key) + '=' + escape(value) + '\n';
        // Reset under the same lock that covered the copying: a value set during the writing
        // raises the flag again and is left for the next flush.
        m_changed = false;
    }
    if (!CCFileUtils::writeFile(m_file, std::string(header) + checksum(lines) + '\n' + lines))
    {
        std::lock_guard lock(m_lock);
        // The values are still not stored, so the next flush has to try again even if nobody
        // changes anything.
        m_changed = true;
    }
}
