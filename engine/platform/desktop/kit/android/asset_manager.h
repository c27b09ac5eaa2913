#pragma once

// The part of the telephone kit's asset calls that the core uses, over the shell's folders.

#include <cstddef>
#include <cstdint>

struct AAssetManager;
struct AAsset;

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
}
