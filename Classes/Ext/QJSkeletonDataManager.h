#pragma once

#include "Ext/CCSafeObject.h"

#include <map>
#include <string>

class SkeletonData;

/** Reads each skeleton once, however many nodes show it. What is shown outlives a purge. */
class QJSkeletonDataManager : public RefObject
{
public:
    static QJSkeletonDataManager* shared();
    /** Forgets everything read so far; scenes call it when they are left. */
    static void purge();

    /**
     * Atlas and scale count only at the first request for a JSON path. Null, with the reason in the log, when
     * a file can't be read.
     */
    SkeletonData* getSkeletonData(const std::string& jsonFile, const std::string& atlasFile, float scale);
    /** Of name + ".json" and name + ".atlas". */
    SkeletonData* getSkeletonData(const std::string& name, float scale);

private:
    static QJSkeletonDataManager* s_shared;
    std::map<std::string, CCSafeObject<SkeletonData>> m_skeletonData; // by JSON path
};
