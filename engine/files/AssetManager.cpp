/*
 * Finds and reads files by name in a list of folders, trying them in the order given. Lengths and
 * reads both go through find, so they agree on which folder wins, while list merges the names from
 * all of them.
 */
#include "engine/files/AssetManager.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <set>
#include <sys/stat.h>

int64_t AssetManager::readWhole(const std::string& name, std::string& content) const
{
    const int64_t length = getLength(name);
    // A missing file has length -1 and gives an empty content.
    content.resize(static_cast<size_t>(std::max<int64_t>(length, 0)));
    // Cut to what was really read. A caller sees a failed read by content being shorter than the
    // returned length.
    content.resize(read(name, content.data(), content.size()));
    return length;
}

FolderAssets::FolderAssets(const std::string& folders)
{
    for (size_t start = 0; start < folders.size();)
    {
        // The last line needs no line break, as the search then gives the end of the text. Empty
        // lines are skipped: "a/\n\nb/" gives two folders.
        size_t end = std::min(folders.find('\n', start), folders.size());
        if (end > start)
            m_folders.push_back(folders.substr(start, end - start));
        start = end + 1;
    }
}

std::string FolderAssets::find(const std::string& name, struct stat& info) const
{
    for (const std::string& folder : m_folders)
    {
        std::string path = folder + name;
        // A folder of that name doesn't count, so the search goes on.
        if (stat(path.c_str(), &info) == 0 && S_ISREG(info.st_mode))
            return path;
    }
    return {};
}

int64_t FolderAssets::getLength(const std::string& name) const
{
    struct stat info;
    return find(name, info).empty() ? -1 : static_cast<int64_t>(info.st_size);
}

size_t FolderAssets::read(const std::string& name, void* buffer, size_t length) const
{
    struct stat info;
    // For a missing file the path is empty, fopen fails and 0 bytes are read.
    FILE* file = fopen(find(name, info).c_str(), "rb");
    if (!file)
        return 0;
    size_t got = fread(buffer, 1, length, file);
    fclose(file);
    return got;
}

std::vector<std::string> FolderAssets::list(const std::string& folder) const
{
    // Sorts the names and keeps one of each when several folders have it.
    std::set<std::string> names;
    for (const std::string& above : m_folders)
    {
        // With an error code, a folder that doesn't exist yields no entries instead of throwing.
        std::error_code missing;
        for (const auto& entry : std::filesystem::directory_iterator(above + folder, missing))
            names.insert(entry.path().filename());
    }
    return {names.begin(), names.end()};
}
