#pragma once

// The part of the telephone kit's asset calls that the core uses, over the shell's folders.

#include <cstddef>
#include <cstdint>

struct AAssetManager;
struct AAsset;
struct AAssetDir;

enum
{
    AASSET_MODE_UNKNOWN = 0
};

extern "C"
{
    /** Null when there is no such file. */
    AAsset* AAssetManager_open(AAssetManager* manager, const char* name, int mode);
    int64_t AAsset_getLength64(AAsset* asset);
    /** How many bytes were read: 0 at the end, below 0 on an error. */
    int AAsset_read(AAsset* asset, void* buffer, size_t length);
    void AAsset_close(AAsset* asset);

    AAssetDir* AAssetManager_openDir(AAssetManager* manager, const char* folder);
    /** Null at the end; valid until the next call. */
    const char* AAssetDir_getNextFileName(AAssetDir* folder);
    void AAssetDir_close(AAssetDir* folder);
}
