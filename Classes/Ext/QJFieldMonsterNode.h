#pragma once

#include "Ext/QJSkeletonNode.h"

/** A monster on the world map. A downloaded skeleton goes before the packaged one. */
class QJFieldMonsterNode : public QJSkeletonNode
{
public:
    static QJFieldMonsterNode* create();
    /** Null when the files are missing. Monsters look one way only. */
    QJSkeletonAnimation* setSpineState(const std::string& name, int state, int direction, bool loop,
                                       CallAction* callback, int loopCount);

    static std::string getJsonPath(const std::string& name);
    static std::string getAtlasPath();
    static bool isSkeExit(const std::string& name);
    static bool isSkeTextureExit();

private:
    std::string m_animationName;
};
