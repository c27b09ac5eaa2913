/*
 * Reads packaged files through Android's native asset manager. Each reading call opens the asset
 * for itself and closes it on leaving, so calls share no read position. The object holds a global
 * reference to the Java manager, on which the native pointer depends, and create hands out the
 * same object while that pointer stays the same.
 */
#include "engine/platform/JavaAssets.h"

#include "engine/platform/JavaBridge.h"

#include <android/asset_manager.h>
#include <android/asset_manager_jni.h>

#include <algorithm>
#include <climits>

namespace
{
struct OpenAsset
{
    AAsset* asset;
    OpenAsset(AAssetManager* manager, const std::string& name)
        : asset(AAssetManager_open(manager, name.c_str(), AASSET_MODE_UNKNOWN))
    {
    }
    ~OpenAsset()
    {
        if (asset)
            AAsset_close(asset);
    }
    // One call may bring less than was asked, so it repeats until the length is reached, the file
    // ends or an error comes. The count returned is an int, hence the limit for each step. A
    // missing asset gives 0.
    size_t read(char* buffer, size_t length) const
    {
        size_t done = 0;
        while (asset && done < length)
        {
            const int got = AAsset_read(asset, buffer + done, std::min<size_t>(length - done, INT_MAX));
            if (got <= 0)
                break;
            done += static_cast<size_t>(got);
        }
        return done;
    }
    OpenAsset(const OpenAsset&) = delete;
    OpenAsset& operator=(const OpenAsset&) = delete;
};
} // namespace

std::shared_ptr<const AssetManager> JavaAssets::create(JNIEnv* env, jobject manager)
{
    AAssetManager* opened = manager ? AAssetManager_fromJava(env, manager) : nullptr;
    if (!opened)
        return nullptr;
    // Each new surface brings the same one again. Never destroyed: another thread may still read while the
    // process ends.
    static auto* last = new std::shared_ptr<const JavaAssets>;
    // When the manager changes, those who still hold the earlier object keep it and its reference
    // alive.
    if (!*last || (*last)->m_manager != opened)
        last->reset(new JavaAssets(env->NewGlobalRef(manager), opened));
    return *last;
}

JavaAssets::~JavaAssets()
{
    if (JNIEnv* env = JavaBridge::getEnv())
        env->DeleteGlobalRef(m_kept);
}

int64_t JavaAssets::getLength(const std::string& name) const
{
    const OpenAsset open(m_manager, name);
    return open.asset ? AAsset_getLength64(open.asset) : -1;
}

size_t JavaAssets::read(const std::string& name, void* buffer, size_t length) const
{
    const OpenAsset open(m_manager, name);
    return open.read(static_cast<char*>(buffer), length);
}

/** Opens it only once: the telephone looks through the package each time. */
int64_t JavaAssets::readWhole(const std::string& name, std::string& content) const
{
    const OpenAsset open(m_manager, name);
    const int64_t length = open.asset ? AAsset_getLength64(open.asset) : -1;
    content.resize(static_cast<size_t>(std::max<int64_t>(length, 0)));
    // Cuts the text to what was really read; a missing file leaves it empty and returns -1.
    content.resize(open.read(content.data(), content.size()));
    return length;
}

std::vector<std::string> JavaAssets::list(const std::string& folder) const
{
    std::vector<std::string> names;
    AAssetDir* opened = AAssetManager_openDir(m_manager, folder.c_str());
    // Gives the names of files without their folder; folders inside it are not among them.
    while (const char* name = opened ? AAssetDir_getNextFileName(opened) : nullptr)
        names.emplace_back(name);
    if (opened)
        AAssetDir_close(opened);
    return names;
}
