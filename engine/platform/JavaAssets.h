#pragma once

#include "engine/files/AssetManager.h"

#include <jni.h>

#include <memory>

struct AAssetManager;

/** The app's packaged files, read through the shell's Java asset manager. Any thread may read. */
class JavaAssets : public AssetManager
{
public:
    /** Null when Java gave none; for the same one as the last time, what was made then. */
    static std::shared_ptr<const AssetManager> create(JNIEnv* env, jobject manager);
    ~JavaAssets() override;

    int64_t getLength(const std::string& name) const override;
    size_t read(const std::string& name, void* buffer, size_t length) const override;
    int64_t readWhole(const std::string& name, std::string& content) const override;
    std::vector<std::string> list(const std::string& folder) const override;

private:
    JavaAssets(jobject kept, AAssetManager* manager) : m_kept(kept), m_manager(manager) {}

    jobject m_kept; // the files are readable as long as Java keeps this object
    AAssetManager* m_manager;
};
