/*
 * Reads skeleton data from a JSON file and its atlas, and keeps each success in a map, so that
 * later requests for the same JSON path skip the reading. The map belongs to one shared object,
 * which is made at the first use and let go by a purge; the next request after that starts with an
 * empty map.
 */
#include "Ext/QJSkeletonDataManager.h"

#include "engine/base/Log.h"
#include "engine/director/Director.h"
#include "engine/skeleton/SkeletonAtlas.h"
#include "engine/skeleton/SkeletonData.h"

QJSkeletonDataManager* QJSkeletonDataManager::s_shared = nullptr;

QJSkeletonDataManager* QJSkeletonDataManager::shared()
{
    if (!s_shared)
        s_shared = new QJSkeletonDataManager;
    return s_shared;
}

void QJSkeletonDataManager::purge()
{
    if (s_shared)
        s_shared->release();
    s_shared = nullptr;
}

SkeletonData* QJSkeletonDataManager::getSkeletonData(const std::string& jsonFile,
                                                     const std::string& atlasFile, float scale)
{
    EXPECT_THAT_OR_LOG(!jsonFile.empty() && !atlasFile.empty(), " skeletonDataFile and atlas file nil");
    if (const auto known = m_skeletonData.find(jsonFile); known != m_skeletonData.end())
        return known->second;

    LOG_INFO("start read atlas file: %s", atlasFile.c_str());
    SkeletonAtlas* atlas = SkeletonAtlas::create(atlasFile);
    EXPECT_THAT_OR_LOG(atlas, "Error reading atlas file.");
    LOG_INFO("end read atlas file: %s", atlasFile.c_str());
    if (!atlas)
        return nullptr;

    LOG_INFO("start read json file: %s", jsonFile.c_str());
    // A scale of 0 stands for the one that fits the screen: at a content scale factor of 2 the
    // skeleton is read at 0.5.
    if (scale == 0)
        scale = 1 / Director::shared()->getContentScaleFactor();
    std::string fault;
    SkeletonData* data = SkeletonData::create(jsonFile, atlas, scale, &fault);
    EXPECT_THAT_OR_LOG(data, "%s", fault.empty() ? "Error reading skeleton data file." : fault.c_str());
    LOG_INFO("end read json file: %s", jsonFile.c_str());
    // A failed read is not kept, so the next request for the path tries the files again.
    if (data)
        m_skeletonData[jsonFile] = data;
    return data;
}

SkeletonData* QJSkeletonDataManager::getSkeletonData(const std::string& name, float scale)
{
    return getSkeletonData(name + ".json", name + ".atlas", scale);
}
