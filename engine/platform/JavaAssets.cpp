#include "engine/platform/JavaAssets.h"

#include "engine/platform/JavaBridge.h"

#include <android/asset_manager.h>
#include <android/asset_manager_jni.h>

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
    OpenAsset(const OpenAsset&) = delete;
    OpenAsset& operator=(const OpenAsset&) = delete;
};
} // namespace

std::shared_ptr<const AssetManager> JavaAssets::create(JNIEnv* env, jobject manager)
{
    AAssetManager* opened = manager ? AAssetManager_fromJava(env, manager) : nullptr;
    if (!opened)
        return nullptr;
    return std::shared_ptr<const AssetManager>(new JavaAssets(env->NewGlobalRef(manager), opened));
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
    size_t done = 0;
    while (open.asset && done < length)
    {
        const size_t wanted = std::min<size_t>(length - done, INT_MAX);
        const int got = AAsset_read(open.asset, static_cast<char*>(buffer) + done, wanted);
        if (got <= 0)
            break;
        done += static_cast<size_t>(got);
    }
    return done;
}
