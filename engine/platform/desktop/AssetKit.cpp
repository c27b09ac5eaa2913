#include "android/asset_manager_jni.h"

#include "engine/files/AssetManager.h"
#include "engine/platform/JavaBridge.h"

#include <algorithm>
#include <map>
#include <string>

struct AAssetManager
{
    explicit AAssetManager(const std::string& list) : folders(list) {}
    FolderAssets folders;
};

struct AAsset
{
    const FolderAssets* folders;
    std::string name;
    int64_t length;
    std::string content; // as far as it was read
    size_t read;
};

AAssetManager* AAssetManager_fromJava(JNIEnv* env, jobject manager)
{
    const JavaObject object = JavaObject::take(env, env->NewLocalRef(manager));
    const auto folders = object.call<std::string>("getFolders", "()Ljava/lang/String;");
    if (!folders)
        return nullptr;
    // The telephone's belongs to Java; here each set of folders has one for ever.
    static auto* managers = new std::map<std::string, AAssetManager>;
    return &managers->try_emplace(*folders, *folders).first->second;
}

AAsset* AAssetManager_open(AAssetManager* manager, const char* name, int)
{
    const int64_t length = manager->folders.getLength(name);
    return length < 0 ? nullptr : new AAsset{&manager->folders, name, length, {}, 0};
}

int64_t AAsset_getLength64(AAsset* asset)
{
    return asset->length;
}

int AAsset_read(AAsset* asset, void* buffer, size_t length)
{
    const size_t end = std::min(asset->read + length, static_cast<size_t>(asset->length));
    if (asset->content.size() < end)
    {
        asset->content.resize(end);
        asset->content.resize(
            asset->folders->read(asset->name, asset->content.data(), asset->content.size()));
    }
    const size_t taken = asset->content.copy(static_cast<char*>(buffer), length, asset->read);
    asset->read += taken;
    return static_cast<int>(taken);
}

void AAsset_close(AAsset* asset)
{
    delete asset;
}
