/*
 * Turns names into full paths and reads or writes the files behind them. Relative names are tried
 * in each search path in turn; an absolute result is read from the device, another one from the
 * packaged files, with the app's archive as a last resort. The settings are guarded by one lock,
 * and the getters return copies, so slow reading happens outside it. Writing goes through a draft
 * that is renamed, so readers find the old file or the new one.
 */
#include "engine/files/CCFileUtils.h"

#include "engine/base/Log.h"
#include "engine/files/AssetManager.h"
#include "engine/files/PackagedFiles.h"

#include <cerrno>
#include <fcntl.h>
#include <filesystem>
#include <minizip/unzip.h>
#include <sys/stat.h>
#include <unistd.h>

namespace
{
bool isRegularFile(const std::string& path)
{
    struct stat info;
    return stat(path.c_str(), &info) == 0 && S_ISREG(info.st_mode);
}

// An empty path stays empty; a slash would turn it into the root of the device.
std::string asFolder(std::string path)
{
    if (!path.empty() && path.back() != '/')
        path += '/';
    return path;
}

bool readWhole(const std::string& path, std::string& content)
{
    FILE* file = fopen(path.c_str(), "rb");
    if (!file)
        return false;
    struct stat info;
    // Asks the open file, not the path, which might lead elsewhere by now. A folder can be opened
    // for reading too and is refused here.
    bool complete = fstat(fileno(file), &info) == 0 && S_ISREG(info.st_mode);
    if (complete)
    {
        content.resize(info.st_size);
        complete = fread(content.data(), 1, content.size(), file) == content.size();
    }
    fclose(file);
    // A file that got shorter meanwhile counts as a failure and leaves no partial content.
    if (!complete)
        content.clear();
    return complete;
}

/** For a process that nobody gave a folder: its own, gone with it. */
struct TemporaryFolder
{
    std::string path;

    TemporaryFolder()
    {
        std::string name = asFolder(std::filesystem::temp_directory_path()) + "game-XXXXXX";
        // mkdtemp writes the chosen name over the six X. If it fails, the current folder serves.
        path = mkdtemp(name.data()) ? name + "/" : "./";
    }
    ~TemporaryFolder()
    {
        std::error_code ignored;
        // The current folder isn't ours to delete.
        if (path != "./")
            std::filesystem::remove_all(path, ignored);
    }
};
} // namespace

CCFileUtils::CCFileUtils()
{
    const char* resources = getenv("GAME_RESOURCES");
    m_resources = std::make_shared<FolderAssets>(asFolder(resources && *resources ? resources : "Resources"));
}

CCFileUtils* CCFileUtils::shared()
{
    static auto* files = new CCFileUtils;
    return files;
}

// A reader's copy keeps the old assets alive when another thread sets new ones.
std::shared_ptr<const AssetManager> CCFileUtils::getAssets() const
{
    std::lock_guard lock(m_lock);
    return m_assets ? m_assets : m_resources;
}

// On failure fullPath holds the last path tried or what it held before, so callers must look at
// the result first.
bool CCFileUtils::find(const std::string& name, std::string& fullPath) const
{
    if (name.empty())
        return false;
    if (isAbsolutePath(name))
    {
        fullPath = name;
        return isRegularFile(name);
    }
    auto assets = getAssets();
    for (const std::string& folder : getSearchPaths())
    {
        fullPath = folder + name;
        // A search path may itself be absolute, so one list can mix folders on the device with
        // packaged ones.
        if (isAbsolutePath(fullPath) ? isRegularFile(fullPath) : PackagedFiles::has(assets, fullPath))
            return true;
    }
    return false;
}

// A name that isn't found comes back unchanged, so it can still serve as a key or in a message.
std::string CCFileUtils::getFullPath(const std::string& name) const
{
    std::string path;
    return find(name, path) ? path : name;
}

bool CCFileUtils::isFileExist(const std::string& name) const
{
    std::string path;
    return find(name, path);
}

std::string CCFileUtils::getPathBeside(const std::string& file, const std::string& name)
{
    // With no slash, rfind gives npos, and adding 1 makes it 0, so the name stands alone.
    // "ui/menu.txt" and "a.png" give "ui/a.png".
    return isAbsolutePath(name) ? name : file.substr(0, file.rfind('/') + 1) + name;
}

std::string CCFileUtils::readFile(const std::string& name) const
{
    std::string content;
    readFile(name, content);
    return content;
}

bool CCFileUtils::readFile(const std::string& name, std::string& content) const
{
    content.clear();
    std::string path;
    bool read =
        find(name, path) && (isAbsolutePath(path) ? readWhole(path, content) : readPackaged(path, content));
    if (!read)
        LOG_WARN("can't read the file \"%s\"", name.c_str());
    return read;
}

// A file shorter than `length` gives all it has; one that isn't found gives an empty string.
std::string CCFileUtils::readStart(const std::string& name, size_t length) const
{
    std::string path;
    if (!find(name, path))
        return {};
    const auto assets = getAssets();
    std::string start;
    if (!isAbsolutePath(path) && PackagedFiles::readStart(assets, path, length, start))
        return start;
    start.resize(length);
    const FolderAssets device("/");
    // The folder "/" is put before the name again, so the leading slash is cut off: "/data/a" is
    // asked for as "data/a".
    start.resize(isAbsolutePath(path) ? device.read(path.substr(1), start.data(), length)
                                      : assets->read(path, start.data(), length));
    return start;
}

// Tries three sources in turn: PackagedFiles, the asset manager and the archive. Only a file whose
// length is known but whose content came short gets as far as the archive.
bool CCFileUtils::readPackaged(const std::string& name, std::string& content) const
{
    const auto assets = getAssets();
    if (PackagedFiles::take(assets, name, content))
        return true;
    const int64_t length = assets->readWhole(name, content);
    if (length < 0)
        return false;
    if (content.size() == static_cast<size_t>(length))
        return true;

    // Some devices list large packaged files but can't read them.
    std::string archive;
    {
        // Held for the copy alone, as unpacking may take long and others need the settings.
        std::lock_guard lock(m_lock);
        archive = m_packagePath;
    }
    // Always more than the length, up to the next multiple of 4: 10 gives 12, and 12 gives 16.
    // loadFromZip then puts the true size in its place.
    size_t size = (length / 4 + 1) * 4;
    content.resize(size);
    if (loadFromZip(archive, "assets/" + name, reinterpret_cast<unsigned char*>(content.data()), size))
    {
        LOG_INFO("loadFromZip from %s, size=%d", archive.c_str(), static_cast<int>(size));
        content.resize(size);
        return true;
    }
    LOG_WARN("loadFromZip fail");
    content.clear();
    return false;
}

bool CCFileUtils::writeFile(const std::string& path, std::string_view content)
{
    // A name of its own for each writer, so that two threads never share a half-written file.
    std::string draft = path + ".XXXXXX";
    // mkstemp fills in the X in place. The draft lies in the folder of the target, so the rename
    // stays within one file system and replaces the old file in one step.
    int file = mkstemp(draft.data());
    bool written = file >= 0;
    for (std::string_view rest = content; written && !rest.empty();)
    {
        // One write may take only part of the bytes, so the rest is tried again. An interrupted
        // call is repeated; any other error ends the loop.
        ssize_t count = write(file, rest.data(), rest.size());
        if (count >= 0)
            rest.remove_prefix(count);
        else
            written = errno == EINTR;
    }
    // Without the sync a power cut may leave the new name on an empty file.
    written = written && fchmod(file, 0644) == 0 && fsync(file) == 0;
    // close may change errno, so the cause is saved first.
    int error = errno;
    if (file >= 0)
        close(file);
    if (written && rename(draft.c_str(), path.c_str()) == 0)
        return true;
    // If all was written, it was the rename that failed and errno is its own.
    LOG_ERROR("can't write the file \"%s\": %s", path.c_str(), strerror(written ? errno : error));
    if (file >= 0)
        unlink(draft.c_str());
    return false;
}

void CCFileUtils::setSearchPaths(std::vector<std::string> paths)
{
    // find joins folder and name as they are, so each folder needs its slash.
    for (std::string& path : paths)
        path = asFolder(std::move(path));
    std::lock_guard lock(m_lock);
    m_searchPaths = std::move(paths);
}

void CCFileUtils::addSearchPath(const std::string& path)
{
    std::string folder = asFolder(path);
    std::lock_guard lock(m_lock);
    // Compared with the slash added, so "res" and "res/" count as one. A folder that is already
    // there keeps its place in the order.
    if (std::find(m_searchPaths.begin(), m_searchPaths.end(), folder) == m_searchPaths.end())
        m_searchPaths.push_back(std::move(folder));
}

std::vector<std::string> CCFileUtils::getSearchPaths() const
{
    std::lock_guard lock(m_lock);
    return m_searchPaths;
}

std::string CCFileUtils::getWritablePath() const
{
    std::lock_guard lock(m_lock);
    if (m_writablePath.empty())
    {
        // Made on the first call without a folder and deleted when the process ends normally.
        // Being static, it is the same one if the path is set to empty again.
        static TemporaryFolder folder;
        m_writablePath = folder.path;
    }
    return m_writablePath;
}

void CCFileUtils::setWritablePath(const std::string& path)
{
    std::lock_guard lock(m_lock);
    m_writablePath = asFolder(path);
}

// Null brings back the resources folder.
void CCFileUtils::setAssetManager(std::shared_ptr<const AssetManager> assets)
{
    std::lock_guard lock(m_lock);
    m_assets = std::move(assets);
}

void CCFileUtils::setResourcesFolder(const std::string& path)
{
    std::lock_guard lock(m_lock);
    m_resources = std::make_shared<FolderAssets>(asFolder(path));
}

void CCFileUtils::setPackagePath(const std::string& path)
{
    std::lock_guard lock(m_lock);
    m_packagePath = path;
}

// `size` is the room in the buffer on entry and the entry's length on success. When it returns
// false, both are as they were.
bool CCFileUtils::loadFromZip(const std::string& archivePath, const std::string& entryName,
                              unsigned char* buffer, size_t& size)
{
    LOG_INFO("111, %s", entryName.c_str());
    if (archivePath.empty())
        return false;

    LOG_INFO("222");
    // Closes the archive on every way out.
    std::unique_ptr<void, int (*)(unzFile)> archive(unzOpen64(archivePath.c_str()), unzClose);
    if (!archive)
        return false;

    LOG_INFO("333");
    const int caseSensitive = 1;
    if (unzLocateFile(archive.get(), entryName.c_str(), caseSensitive) != UNZ_OK)
        return false;

    LOG_INFO("444");
    unz_file_info64 info;
    if (unzGetCurrentFileInfo64(archive.get(), &info, nullptr, 0, nullptr, 0, nullptr, 0) != UNZ_OK)
        return false;
    LOG_INFO("555, fileInfo.uncompressed_size=%ld", static_cast<long>(info.uncompressed_size));
    // The entry must fit the buffer, and unzReadCurrentFile tells its count as an int.
    if (info.uncompressed_size > size || info.uncompressed_size > INT_MAX)
        return false;

    LOG_INFO("666");
    if (unzOpenCurrentFile(archive.get()) != UNZ_OK)
        return false;

    LOG_INFO("777");
    // Read apart, as the buffer must stay untouched when the entry proves damaged.
    std::string content(info.uncompressed_size, 0);
    int got = unzReadCurrentFile(archive.get(), content.data(), static_cast<unsigned>(content.size()));
    // Closing an entry that was read to its end also checks its CRC, so damage may show only here.
    bool intact = unzCloseCurrentFile(archive.get()) == UNZ_OK;
    if (got < 0 || static_cast<size_t>(got) != content.size() || !intact)
    {
        LOG_WARN("the file size is wrong");
        return false;
    }
    memcpy(buffer, content.data(), content.size());
    size = content.size();
    LOG_INFO("888");
    return true;
}
