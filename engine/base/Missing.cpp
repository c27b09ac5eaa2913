#include "engine/base/Missing.h"

#include "engine/base/Log.h"

#include <mutex>
#include <set>

namespace
{
struct Reports
{
    std::mutex lock;
    std::set<std::string> lines;
};

Reports& reports()
{
    static auto* made = new Reports;
    return *made;
}
} // namespace

void Missing::report(const char* kind, const std::string& key)
{
    const std::string line = std::string(kind) + ' ' + key;
    {
        std::lock_guard guard(reports().lock);
        if (!reports().lines.insert(line).second)
            return;
    }
    LOG_WARN("missing %s", line.c_str());
}

std::string Missing::getAll()
{
    std::lock_guard guard(reports().lock);
    std::string all;
    for (const std::string& line : reports().lines)
        all += line + '\n';
    return all;
}
