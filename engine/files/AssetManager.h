#pragma once

#include <cstdint>
#include <string>
#include <vector>

/** The files that the app ships, by names relative to its resources. Read from any thread. */
class AssetManager
{
public:
    virtual ~AssetManager() = default;

    /** -1 when there is no such file. */
    virtual int64_t getLength(const std::string& name) const = 0;
    /** How many bytes were read, at most `length`. */
    virtual size_t read(const std::string& name, void* buffer, size_t length) const = 0;
    /** Its length as `getLength` tells it, and its content as far as it can be read. */
    virtual int64_t readWhole(const std::string& name, std::string& content) const;
    /** The names of the files in a folder, which ends without a separator. */
    virtual std::vector<std::string> list(const std::string& /*folder*/) const { return {}; }
};

/** Packaged files that lie in folders; the first folder that has a file wins. */
class FolderAssets : public AssetManager
{
public:
    /** The folders, one a line, each ending with a separator. */
    explicit FolderAssets(const std::string& folders);

    int64_t getLength(const std::string& name) const override;
    size_t read(const std::string& name, void* buffer, size_t length) const override;
    std::vector<std::string> list(const std::string& folder) const override;
    /** The file's path; "" when there is none. */
    std::string find(const std::string& name, struct stat& info) const;

private:
    std::vector<std::string> m_folders;
};
