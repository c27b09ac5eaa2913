/*
 * Downloads an archive with curl, compares its digest and unpacks it with minizip. Unpacking has
 * two phases: readAll writes every entry into a draft and only notes the folders, then install
 * creates the folders and renames the drafts to their targets. Failures go through fail, which
 * logs the reason and returns false, so a caller can return it directly.
 */
#include "Ext/PackFile.h"

#include "Ext/MD5.h"
#include "engine/base/Log.h"

#include <curl/curl.h>
#include <minizip/unzip.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <fstream>
#include <memory>
#include <vector>

namespace
{
constexpr long connectSeconds = 30;
constexpr long stallSeconds = 60;

// Curl breaks off the transfer when this returns anything but 0.
int goOnUnlessCancelled(void* cancelled, curl_off_t, curl_off_t, curl_off_t, curl_off_t)
{
    return *static_cast<const std::atomic<bool>*>(cancelled) ? 1 : 0;
}

bool isFolder(const std::string& path)
{
    struct stat info;
    return stat(path.c_str(), &info) == 0 && S_ISDIR(info.st_mode);
}

/** No folder has taken the path, and the file system bears its name. */
bool canBeFile(const std::string& path)
{
    struct stat info;
    return stat(path.c_str(), &info) == 0 ? !S_ISDIR(info.st_mode) : errno == ENOENT;
}

/** Reads an archive into drafts beside it, which then take their places or are thrown away. */
class Unpacker
{
public:
    Unpacker(const std::string& zipPath, const std::string& root)
        : m_zipPath(zipPath), m_root(root), m_zip(unzOpen(zipPath.c_str()), unzClose)
    {
    }
    // Also runs after a success; the renamed drafts no longer exist under these names, so unlink
    // finds nothing.
    ~Unpacker()
    {
        for (const File& file : m_files)
            unlink(file.draft.c_str());
    }

    bool readAll();
    bool install();

private:
    struct File
    {
        std::string draft;
        std::string target;
    };

    bool readEntry();
    bool readFile(const std::string& name);

    const std::string m_zipPath;
    const std::string m_root;
    // The archive closes with its owner; after a failed unzOpen the pointer is null and unzClose
    // isn't called.
    const std::unique_ptr<void, int (*)(unzFile)> m_zip;
    // Full paths with the closing slash, in the order of the archive.
    std::vector<std::string> m_folders;
    std::vector<File> m_files;
};

bool fail(const std::string& reason)
{
    LOG_WARN("%s", reason.c_str());
    return false;
}

bool Unpacker::readAll()
{
    if (!m_zip)
        return fail("can not open downloaded zip file " + m_zipPath);
    unz_global_info info;
    if (unzGetGlobalInfo(m_zip.get(), &info) != UNZ_OK)
        return fail("can not read file global info of " + m_zipPath);
    LOG_INFO("start uncompressing");
    for (uLong i = 0; i < info.number_entry; ++i)
    {
        // unzOpen already stands at the first entry, so only the later ones need a step forward.
        if (i > 0 && unzGoToNextFile(m_zip.get()) != UNZ_OK)
            return fail("can not read next file");
        if (!readEntry())
            return false;
    }
    return true;
}

bool leavesRoot(const std::string& name)
{
    // The added slashes let one search find ".." at the start, in the middle and at the end:
    // "a/.." becomes "/a/../". A name such as "a..b" passes.
    return name.starts_with('/') || ("/" + name + "/").find("/../") != std::string::npos;
}

bool Unpacker::readEntry()
{
    char buffer[512] = {};
    unz_file_info info;
    // A name of 512 bytes or more would be cut off in the buffer and lead to a wrong path, so it
    // counts as a failure.
    if (unzGetCurrentFileInfo(m_zip.get(), &info, buffer, sizeof buffer, nullptr, 0, nullptr, 0) != UNZ_OK ||
        info.size_filename >= sizeof buffer)
        return fail("can not read file info");
    const std::string name = buffer;
    if (leavesRoot(name))
        return fail("the entry " + name + " leaves the app's folder");
    if (!name.ends_with('/'))
        return readFile(name);
    m_folders.push_back(m_root + name);
    return true;
}

bool Unpacker::readFile(const std::string& name)
{
    if (unzOpenCurrentFile(m_zip.get()) != UNZ_OK)
        return fail("can not open file " + name);
    const std::string target = m_root + name;
    const std::string folder = target.substr(0, target.rfind('/') + 1);
    // Drafts are named after the archive with a running number, "x.zip.0", "x.zip.1". The entry is
    // noted before its draft is created, so the destructor removes a half-written one as well.
    m_files.push_back({m_zipPath + "." + std::to_string(m_files.size()), target});
    std::ofstream draft(m_files.back().draft, std::ios::binary);
    // The target's folder must be there already or have come earlier in the archive as an entry of
    // its own; folders are not derived from file names.
    if (!draft || (!isFolder(folder) && std::ranges::count(m_folders, folder) == 0))
        return fail("can not open destination file " + target);

    char buffer[8192];
    int result;
    while ((result = unzReadCurrentFile(m_zip.get(), buffer, sizeof buffer)) > 0)
        draft.write(buffer, result);
    if (result == UNZ_OK)
        result = unzCloseCurrentFile(m_zip.get()); // which compares the entry's checksum
    if (result != UNZ_OK)
        return fail("can not read zip file " + name + ", error code is " + std::to_string(result));
    draft.close();
    // The state is read after close, which flushes the last bytes, so a full disk shows here at
    // the latest.
    return draft || fail("can not write destination file " + target);
}

bool Unpacker::install()
{
    // Each call creates a single level, so a parent has to come before its subfolders.
    for (const std::string& folder : m_folders)
    {
        if (!PackFile::createDirectory(folder))
            return fail("can not create directory " + folder);
    }
    // Before the first file is replaced, so that old and new ones are never mixed.
    for (const File& file : m_files)
    {
        if (!canBeFile(file.target))
            return fail("can not open destination file " + file.target);
    }
    // rename replaces an existing file in one step, but it can't cross file systems: archive and
    // root must lie on the same one.
    for (const File& file : m_files)
    {
        if (rename(file.draft.c_str(), file.target.c_str()) != 0)
            return fail("can not open destination file " + file.target);
    }
    LOG_INFO("end uncompressing");
    return true;
}
} // namespace

void PackFile::prepare()
{
    // The static variable makes the initialisation run once, however many deliveries call this.
    [[maybe_unused]] static const CURLcode once = curl_global_init(CURL_GLOBAL_ALL);
}

bool PackFile::downloadFile(const std::string& url, const std::string& zipPath,
                            const std::atomic<bool>& cancelled)
{
    const std::unique_ptr<CURL, void (*)(CURL*)> transfer(curl_easy_init(), curl_easy_cleanup);
    if (!transfer)
        return fail("can not init curl");
    if (url.empty())
        return false;
    LOG_INFO("lua_package_save_path [%s]", zipPath.c_str());
    // Empties an earlier download of the same name; nothing is resumed.
    FILE* file = fopen(zipPath.c_str(), "w+");
    if (!file)
        return fail("can not create file " + zipPath);

    CURL* handle = transfer.get();
    curl_easy_setopt(handle, CURLOPT_URL, url.c_str());
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, file);
    // Without this curl wouldn't call the progress function, and a cancellation would go
    // unnoticed.
    curl_easy_setopt(handle, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(handle, CURLOPT_XFERINFOFUNCTION, goOnUnlessCancelled);
    curl_easy_setopt(handle, CURLOPT_XFERINFODATA, &cancelled);
    // Keeps curl from using signals for its timeouts, which doesn't go with several threads.
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    // All other packs wait behind this one.
    curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT, connectSeconds);
    // Together with the next option: less than 1 byte per second for 60 seconds ends the transfer.
    curl_easy_setopt(handle, CURLOPT_LOW_SPEED_LIMIT, 1L);
    curl_easy_setopt(handle, CURLOPT_LOW_SPEED_TIME, stallSeconds);
    const CURLcode result = curl_easy_perform(handle);
    // fclose stands first so that the file is closed after a failed transfer too; its own failure
    // means that buffered bytes were lost.
    if (fclose(file) != 0 || result != CURLE_OK)
        return fail("error when download package");
    LOG_INFO("succeed downloading package %s", url.c_str());
    return true;
}

bool PackFile::checkZipMD5(const std::string& zipPath, const std::string& expectedMd5)
{
    std::ifstream file(zipPath, std::ios::binary);
    const std::string digest = MD5(file).toString();
    // Compared as text, so an expected digest in capitals doesn't match.
    return digest == expectedMd5 || fail("zip file " + zipPath + " is not correct. check code [" +
                                         expectedMd5 + "], download code [" + digest + "]");
}

bool PackFile::unZipFile(const std::string& zipPath, const std::string& root)
{
    if (access(zipPath.c_str(), F_OK) != 0)
        return fail("zip file " + zipPath + " is not exit");
    Unpacker unpacker(zipPath, root);
    return unpacker.readAll() && unpacker.install();
}

bool PackFile::createDirectory(const std::string& path)
{
    // mkdir also fails when the path exists; then only a folder counts as success, not a file of
    // that name.
    return mkdir(path.c_str(), 0700) == 0 || isFolder(path);
}
