#include "engine/files/AssetManager.h"

#include <cstdio>
#include <sys/stat.h>

FolderAssets::FolderAssets(const std::string& folders)
{
    for (size_t start = 0; start < folders.size();)
    {
        size_t end = std::min(folders.find('\n', start), folders.size());
        if (end > start)
            m_folders.push_back(folders.substr(start, end - start));
        start = end + 1;
    }
}

std::string FolderAssets::find(const std::string& name) const
{
    struct stat info;
    for (const std::string& folder : m_folders)
    {
        std::string path = folder + name;
        if (stat(path.c_str(), &info) == 0 && S_ISREG(info.st_mode))
            return path;
    }
    return {};
}

int64_t FolderAssets::getLength(const std::string& name) const
{
    struct stat info;
    std::string path = find(name);
    return !path.empty() && stat(path.c_str(), &info) == 0 ? static_cast<int64_t>(info.st_size) : -1;
}

size_t FolderAssets::read(const std::string& name, void* buffer, size_t length) const
{
    FILE* file = fopen(find(name).c_str(), "rb");
    if (!file)
        return 0;
    size_t got = fread(buffer, 1, length, file);
    fclose(file);
    return got;
}
