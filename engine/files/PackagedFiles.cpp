/*
 * Remembers, for one asset manager at a time, which packaged files exist and what was read of them
 * in advance. has() puts a package in use when it finds a file there, and readAhead() then fills
 * the table from a thread of its own. take() and readStart() answer from that table alone, and
 * their callers have to read the file themselves on false. One lock guards the table; it is
 * released while the package itself is read.
 */
#include "engine/files/PackagedFiles.h"

#include "engine/base/Underway.h"
#include "engine/files/AssetManager.h"

#include <mutex>
#include <set>
#include <thread>
#include <unordered_map>

namespace
{
constexpr size_t startOfPicture = 24; // tells its size

struct Known
{
    std::string ahead; // what was read before anybody asked
    // False for a mere beginning, and also for an entry that says no more than that the file
    // exists.
    bool isWhole = false;
};

struct Package
{
    std::mutex lock;
    // Weak, so that the table doesn't keep a replaced asset manager alive. Once it is gone, lock()
    // gives null, which equals no living one.
    std::weak_ptr<const AssetManager> assets;
    std::unordered_map<std::string, Known> files;
    std::set<std::string> foldersAhead; // read already, or being read

    bool isOf(const PackagedFiles::Assets& asked) const { return assets.lock() == asked; }
    /** Null when nothing is known of it. */
    Known* find(const PackagedFiles::Assets& asked, const std::string& name)
    {
        // Call with the lock held, and use the pointer no longer than that: has() may clear the
        // table.
        const auto known = isOf(asked) ? files.find(name) : files.end();
        return known == files.end() ? nullptr : &known->second;
    }
};

// Never destroyed: another thread may still read while the process ends.
Package& package()
{
    static auto* made = new Package;
    return *made;
}

Known read(const AssetManager& assets, const std::string& name)
{
    Known known;
    if (name.ends_with(".ccbi") || name.ends_with(".plist"))
    {
        const int64_t length = assets.readWhole(name, known.ahead);
        // A file that came back shorter than its length is not whole, so take() will refuse it.
        known.isWhole = length == static_cast<int64_t>(known.ahead.size());
    }
    else if (name.ends_with(".png") || name.ends_with(".pkm"))
    {
        known.ahead.resize(startOfPicture);
        // Shrinks to what was really read, as readStart() goes by this size.
        known.ahead.resize(assets.read(name, known.ahead.data(), startOfPicture));
    }
    return known;
}

/** False when another package is in use by now. */
bool readAhead(const PackagedFiles::Assets& assets, const std::string& name)
{
    {
        const std::lock_guard guard(package().lock);
        // A known file is skipped even if nothing of it is held, so contents that were taken are
        // not read a second time.
        if (package().find(assets, name))
            return true;
    }
    Known known = read(*assets, name);
    const std::lock_guard guard(package().lock);
    // The package may have changed during the read, so this is asked again. Files that yielded no
    // bytes, among them those of other kinds, add no entry.
    if (!known.ahead.empty() && package().isOf(assets))
        package().files.try_emplace(name, std::move(known));
    return package().isOf(assets);
}
} // namespace

bool PackagedFiles::has(const Assets& assets, const std::string& name)
{
    {
        const std::lock_guard guard(package().lock);
        if (package().find(assets, name))
            return true;
    }
    // A missing file is not remembered, so each question for it goes to the package again.
    if (assets->getLength(name) < 0)
        return false;
    const std::lock_guard guard(package().lock);
    // Contents and folders belong to the former package; with the folders forgotten, they can be
    // read ahead for the new one.
    if (!package().isOf(assets))
    {
        package().files.clear();
        package().foldersAhead.clear();
    }
    package().assets = assets;
    package().files.try_emplace(name);
    return true;
}

void PackagedFiles::readAhead(const std::vector<std::string>& folders)
{
    Assets assets;
    std::vector<std::string> news;
    {
        const std::lock_guard guard(package().lock);
        // Null until has() has found a file; the folders then stay unmarked and can be asked for
        // again later.
        assets = package().assets.lock();
        if (assets)
            std::copy_if(folders.begin(), folders.end(), std::back_inserter(news),
                         [](const std::string& folder)
                         { return package().foldersAhead.insert(folder).second; });
    }
    if (news.empty())
        return;
    // Everything is captured by value because the thread outlives this call. The shared pointer
    // keeps the asset manager alive until the run ends.
    const auto run = [assets, news, work = Underway::begin()]
    {
        for (const std::string& folder : news)
            for (const std::string& file : assets->list(folder))
                if (!::readAhead(assets, folder + '/' + file))
                    return;
    };
    std::thread(run).detach();
}

bool PackagedFiles::take(const Assets& assets, const std::string& name, std::string& content)
{
    const std::lock_guard guard(package().lock);
    Known* known = package().find(assets, name);
    if (!known || !known->isWhole)
        return false;
    // The emptied entry stays in the table: has() still finds the file at once, while a second
    // take() gives false.
    content = std::move(known->ahead);
    *known = {};
    return true;
}

bool PackagedFiles::readStart(const Assets& assets, const std::string& name, size_t length,
                              std::string& start)
{
    const std::lock_guard guard(package().lock);
    const Known* known = package().find(assets, name);
    // With 24 bytes held, a request for 24 is served and one for 32 is refused. A whole file
    // shorter than the request is refused too.
    if (!known || known->ahead.size() < length)
        return false;
    start = known->ahead.substr(0, length);
    return true;
}
