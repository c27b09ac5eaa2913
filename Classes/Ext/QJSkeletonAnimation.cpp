/*
 * Gets its skeleton data from the shared manager and can hold back its updates.
 */
#include "Ext/QJSkeletonAnimation.h"

#include "Ext/QJSkeletonDataManager.h"

QJSkeletonAnimation::QJSkeletonAnimation(const std::string& jsonFile, const std::string& atlasFile,
                                         float scale)
    : SkeletonAnimation(QJSkeletonDataManager::shared()->getSkeletonData(jsonFile, atlasFile, scale))
{
}

void QJSkeletonAnimation::update(float seconds)
{
    // With m_visibleStop off, getNodeVisible is not asked.
    if (!m_visibleStop || getNodeVisible(this))
        SkeletonAnimation::update(seconds);
}
