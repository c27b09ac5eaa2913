#pragma once

#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

class AssetManager;

/**
 * Files by name. An absolute path names itself; any other name is looked for in the search paths, in their
 * order. A search path that is absolute is a folder of the device, a relative one lies in the app's packaged
 * files. The full path of a packaged file is its name among them, without a leading separator. Any thread.
 */
class CCFileUtils
{
public:
    static CCFileUtils* shared();

    /** The name itself when there is no such file. */
    std::string getFullPath(const std::string& name) const;
    bool isFileExist(const std::string& name) const;
    static bool isAbsolutePath(const std::string& path) { return path.starts_with('/'); }
    /** A file named inside another one: relative to that one's folder. */
    static std::string getPathBeside(const std::string& file, const std::string& name);

    /** The whole file, as bytes or text; "" with a log line when it can't be read. */
    std::string readFile(const std::string& name) const;
    /** Reads the whole file; false, with a log line, when it can't be read. An empty one can. */
    bool readFile(const std::string& name, std::string& content) const;
    /** At most so many bytes of its beginning; "" without a log line when there are none. */
    std::string readStart(const std::string& name, size_t length) const;
    /** Replaces a file as a whole: a crash leaves the old or the new one. False, logged, on an error. */
    static bool writeFile(const std::string& absolutePath, std::string_view content);

    /** Replaces all. The empty path is the packaged files themselves, and the only one at first. */
    void setSearchPaths(std::vector<std::string> paths);
    /** Adds one behind the others; a path already there stays in its place. */
    void addSearchPath(const std::string& path);
    std::vector<std::string> getSearchPaths() const;

    /** Where the game may write; ends with a separator. */
    std::string getWritablePath() const;
    void setWritablePath(const std::string& path);

    /** The shell's packaged files, handed over with each surface; null returns to the resources folder. */
    void setAssetManager(std::shared_ptr<const AssetManager> assets);
    /** Holds the packaged files while there is no asset manager; at first $GAME_RESOURCES or "Resources/". */
    void setResourcesFolder(const std::string& path);
    /** The app's own archive, read when the asset manager knows a file but yields no bytes. */
    void setPackagePath(const std::string& path);

    /**
     * Reads one entry, named exactly. `size` is the buffer's capacity, and the entry's length after success.
     * A failure leaves the buffer and the size as they were.
     */
    static bool loadFromZip(const std::string& archivePath, const std::string& entryName,
                            unsigned char* buffer, size_t& size);

private:
    CCFileUtils();
    std::shared_ptr<const AssetManager> getAssets() const;
    bool readPackaged(const std::string& name, std::string& content) const;
    bool find(const std::string& name, std::string& fullPath) const;

    mutable std::mutex m_lock;
    std::vector<std::string> m_searchPaths{""};
    mutable std::string m_writablePath;
    std::string m_packagePath;
    std::shared_ptr<const AssetManager> m_assets;
    std::shared_ptr<const AssetManager> m_resources;
};
