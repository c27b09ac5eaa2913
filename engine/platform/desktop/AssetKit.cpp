/*
 * Answers the asset calls of the Android NDK from ordinary folders. AAssetManager_fromJava asks
 * the Java object for its list of folders and finds the manager for that list; opening a file or a
 * folder then goes through the manager's FolderAssets and gives an object that the caller hands
 * back to the matching close. Opening an asset only notes its path and size; the file itself is
 * opened by the first read.
 */
#include "android/asset_manager_jni.h"

#include "engine/files/AssetManager.h"
#include "engine/platform/JavaBridge.h"

#include <fcntl.h>
#include <map>
#include <string>
#include <sys/stat.h>
#include <unistd.h>

struct AAssetManager
{
    explicit AAssetManager(const std::string& list) : folders(list) {}
    FolderAssets folders;
};

struct AAsset
{
    std::string path;
    int64_t length;
    int file = -1; // once somebody reads
};

struct AAssetDir
{
    std::vector<std::string> names;
    size_t next = 0;
};

AAssetManager* AAssetManager_fromJava(JNIEnv* env, jobject manager)
{
    const JavaObject object = JavaObject::take(env, env->NewLocalRef(manager));
    const auto folders = object.call<std::string>("getFolders", "()Ljava/lang/String;");
    if (!folders)
        return nullptr;
    // The telephone's belongs to Java; here each set of folders has one for ever.
    static auto* managers = new std::map<std::string, AAssetManager>;
    // A manager is made only for a list not seen before. Entries of a std::map stay where they
    // are, so pointers handed out earlier remain valid.
    return &managers->try_emplace(*folders, *folders).first->second;
}

AAsset* AAssetManager_open(AAssetManager* manager, const char* name, int)
{
    struct stat info;
    std::string path = manager->folders.find(name, info);
    return path.empty() ? nullptr : new AAsset{std::move(path), static_cast<int64_t>(info.st_size)};
}

int64_t AAsset_getLength64(AAsset* asset)
{
    return asset->length;
}

int AAsset_read(AAsset* asset, void* buffer, size_t length)
{
    if (asset->file < 0)
        asset->file = open(asset->path.c_str(), O_RDONLY | O_CLOEXEC);
    // The descriptor keeps its place, so each read goes on where the last one stopped. If the file
    // could not be opened, file is still -1 and read gives -1.
    return static_cast<int>(read(asset->file, buffer, length));
}

void AAsset_close(AAsset* asset)
{
    if (asset->file >= 0)
        close(asset->file);
    delete asset;
}

AAssetDir* AAssetManager_openDir(AAssetManager* manager, const char* folder)
{
    return new AAssetDir{manager->folders.list(folder)};
}

const char* AAssetDir_getNextFileName(AAssetDir* folder)
{
    return folder->next < folder->names.size() ? folder->names[folder->next++].c_str() : nullptr;
}

void AAssetDir_close(AAssetDir* folder)
{
    delete folder;
}
