/*
 * Keeps one list for the whole process, under a lock, of what was asked for in vain. The set
 * recognises repeats, while the string keeps the order of asking, which the set would lose; report
 * logs only what add finds new.
 */
#include "engine/base/Missing.h"

#include "engine/base/Log.h"

#include <mutex>
#include <set>

namespace
{
struct Reports
{
    std::mutex lock;
    std::set<std::string> known;
    std::string lines;
};

Reports& reports()
{
    static auto* made = new Reports;
    return *made;
}
} // namespace

void Missing::report(const char* kind, const std::string& key)
{
    if (add(kind, key))
        LOG_WARN("missing %s %s", kind, key.c_str());
}

bool Missing::add(const char* kind, const std::string& key)
{
    const std::string line = std::string(kind) + ' ' + key + '\n';
    std::lock_guard guard(reports().lock);
    if (!reports().known.insert(line).second)
        return false;
    reports().lines += line;
    return true;
}

std::string Missing::getAll()
{
    std::lock_guard guard(reports().lock);
    return reports().lines;
}
